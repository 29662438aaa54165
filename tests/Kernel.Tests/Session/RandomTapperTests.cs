using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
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
            Play(files[game % files.Length], TestLevels.Read(files[game % files.Length]), game);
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
            Play(name, level.ToText(), seed: slots);
        }
    }

    static void Play(string file, string levelText, int seed)
    {
        var inputs = new List<ReplayInput>();
        try
        {
            using var session = new TestSession(levelText, seed: seed);
            var random = new Random(seed);
            var (next, lastMove, moves) = (0, 0, 0);
            for (var step = 0; step < LongestGame && !session.IsOver; step++)
            {
                if (step >= next && Choose(session.Level, random) is { } slot)
                {
                    inputs.Add(new(step, slot.ID));
                    session.Tap(slot.ID);
                    next = step + random.Next(5, 120);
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
            }
        }
        catch (Exception ex)
        {
            throw new InvalidOperationException($"{ex.Message}\n{new Replay(file, seed, inputs, "").ToText()}", ex);
        }
    }

    /// <summary>Picks a random misplaced block, or any block if none is misplaced.</summary>
    static IExtractSlot? Choose(LevelModel level, Random random)
    {
        var open = level
            .GetObjects<IExtractSlot>()
            .Where(slot =>
                slot.CanExtract && (slot.GridContainer is not ContainerModel container || level.IsInPlay(container))
            )
            .ToList();
        var wrong = open.FindAll(slot => !slot.IsMatch(slot.Block!));
        return (wrong.Count > 0 ? wrong : open).Random(random);
    }
}
