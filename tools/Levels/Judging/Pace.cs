using Kernel.Level;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Judging;

/// <summary>The seconds that a level takes a person, and those of them spent waiting for room on the conveyor.</summary>
readonly record struct Pace(double Seconds, double Waiting)
{
    /// <summary>Whether the player won. A level that only patience wins is unfair.</summary>
    public bool IsWon { get; private init; }

    const int FrameRate = 30,
        LongestGame = 300,
        Attempts = 3;

    // The first look at a level, the time from one tap to the next, and how soon a player who waits looks again.
    const double Look = 3,
        Think = 1.5,
        Glance = 0.5;

    /// <summary>
    /// Plays a level in the real game with a thoughtful player, who taps while blocks still travel but waits until the
    /// conveyor has room for the whole group.
    /// </summary>
    public static Pace Of(LevelData level)
    {
        var pace = Play(level, seed: 1);
        for (var seed = 2; seed <= Attempts && !pace.IsWon; seed++)
            pace = Play(level, seed);
        return pace;
    }

    static Pace Play(LevelData level, int seed)
    {
        var random = new Random(seed);
        using var game = new Rehearsal(level, FrameRate, seed: seed);
        var (waiting, ready, looked) = (0.0, game.Seconds + Look, 0.0);
        (int Slot, int Count)? choice = null;
        while (game.Level.Locked == LockedValue.None && game.Seconds < LongestGame)
        {
            var before = game.Seconds;
            var isWaiting = !game.Level.FastMode && before >= ready;
            if (isWaiting && (choice == null || before >= looked + Glance))
                (choice, looked) = (Bot.Thoughtful.Choose(game.Level, random), before);
            if (
                isWaiting
                && choice is var (slot, count)
                && game.Level.CollectFreeConveyorSlots() >= count
                && game.TapNow(slot)
            )
                (choice, ready, isWaiting) = (null, before + Think, false);
            game.Step();
            if (isWaiting)
                waiting += game.Seconds - before;
        }
        return new(game.Seconds, waiting) { IsWon = game.IsWon };
    }
}
