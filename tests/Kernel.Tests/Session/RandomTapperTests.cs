using Kernel.Boosters;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Tests.Boosters;
using Kernel.Tests.Mechanics;

namespace Kernel.Tests.Session;

/// <summary>
/// Plays levels with random taps. No game may log an error or reach a state where it neither ends nor moves.
/// A failure is reported as a replay. LOOPLINE_GAMES sets the number of games.
/// </summary>
public class RandomTapperTests
{
    const int LongestGame = 5 * 60 * 60,
        LongestRest = 30 * 60;

    [Fact]
    public void No_game_gets_stuck()
    {
        var games = int.Parse(Environment.GetEnvironmentVariable("LOOPLINE_GAMES") ?? "50");
        var files = TestLevels.All;
        for (var game = 0; game < games; game++)
            Play(
                files[game % files.Length],
                TestLevels.Read(files[game % files.Length]),
                game,
                useBoosters: game % 2 == 1
            );
    }

    [Theory, MemberData(nameof(ContainerLevelTests.Levels), MemberType = typeof(ContainerLevelTests))]
    public void No_game_with_container_mechanics_gets_stuck(string name) =>
        PlayWithFewSlots(name, ContainerLevels.Create(name));

    [Theory, MemberData(nameof(FieldLevelTests.Names), MemberType = typeof(FieldLevelTests))]
    public void No_game_with_field_mechanics_gets_stuck(string name) =>
        PlayWithFewSlots(name, FieldLevels.Create(name));

    static void PlayWithFewSlots(string name, LevelData level)
    {
        foreach (var slots in (int[])[5, 8, 12])
        {
            level.AmountSlots = slots;
            Play(name, level.ToText(), seed: slots, useBoosters: slots != 8);
        }
    }

    static void Play(string file, string levelText, int seed, bool useBoosters)
    {
        var inputs = new List<ReplayInput>();
        try
        {
            using var session = new TestSession(levelText, seed: seed);
            var random = new Random(seed);
            var surplus = session.CountSurplus();
            var (next, lastMove, moves) = (0, 0, 0);
            for (var step = 0; step < LongestGame && !session.IsOver; step++)
            {
                if (
                    step >= next
                    && useBoosters
                    && random.Next(3) == 0
                    && session.ChooseBooster(random, step) is { } input
                )
                {
                    inputs.Add(input);
                    session.Use(input.Booster!.Value, input.Slot);
                    Assert.Equal(surplus, session.CountSurplus());
                    next = step + random.Next(1, 60);
                }
                else if (step >= next && Choose(session.Level, random) is { } slot)
                {
                    inputs.Add(new(step, slot.ID));
                    session.Tap(slot.ID);
                    next = step + random.Next(5, 120);
                }
                if (useBoosters && step % 20 == 0 && session.Graph.Describe() == "")
                {
                    session.AssertViewsInPlace();
                    Assert.False(session.Motor.IsHardStopped);
                }
                if (session.Level.UserProcesses != moves)
                    (moves, lastMove) = (session.Level.UserProcesses, step);
                if (step - lastMove > LongestRest)
                {
                    // A soft loss counts as an end: the game is only waiting for the player.
                    var state = $"{Replay.Describe(session.Level)}; {session.Graph.Describe()}";
                    Assert.True(session.Level.Locked == LockedValue.LoseSoft, $"Nothing moves any more: {state}");
                    return;
                }
                session.Host.Step();
                Assert.Equal(CountBlocksOnTheWay(session.Level), session.Level.FillSlots);
            }
        }
        catch (Exception ex)
        {
            throw new InvalidOperationException($"{ex.Message}\n{new Replay(file, seed, inputs, "").ToText()}", ex);
        }
    }

    static int CountBlocksOnTheWay(LevelModel level) =>
        level.ConveyorUnloaderModel.ItemsCount + level.Conveyor.Slots.Count(slot => !slot.IsEmpty);

    /// <summary>Picks a random misplaced block, or any block if none is misplaced.</summary>
    static IExtractSlot? Choose(LevelModel level, Random random)
    {
        var wrong = level.FindTaps(misplaced: true);
        return (wrong.Count > 0 ? wrong : level.FindTaps()).Random(random);
    }
}
