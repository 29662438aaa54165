using Kernel.Level;
using Kernel.Tests.Session;
using Levels.Search;

namespace Levels.Refereeing;

/// <summary>
/// A player who errs. The seed decides how: one taps faster than the blocks fly, one thinks but slips, and one uses
/// boosters.
/// </summary>
sealed class Contestant(Match match, int seed)
{
    const int Kinds = 3,
        LongestGame = 12 * 60 * Match.Second,
        LongestWait = 20 * Match.Second,
        LongestIdling = 30 * Match.Second,
        Glance = Match.Second / 4;

    readonly Random _random = new(seed);

    bool IsQuick => seed % Kinds == 0;
    bool Thinks => seed % Kinds == 1;
    bool UsesBoosters => seed % Kinds == 2;

    /// <summary>Plays until the game says how the level ends, or until nothing has moved for long.</summary>
    public void Play()
    {
        var level = match.Level;
        var (next, lastMove, moves) = (0, 0, 0);
        var waits = false;
        while (
            level is { Locked: LockedValue.None, FastMode: false }
            && match.Step < Math.Min(lastMove + LongestIdling, LongestGame)
        )
        {
            if (match.Step >= next && (!waits || match.IsResting || match.Step > next + LongestWait))
            {
                next = match.Step + Glance;
                if (Choose() is { } input)
                {
                    match.Do(input);
                    next = match.Step + (IsQuick ? _random.Next(3, 25) : _random.Next(30, 120));
                    waits = !IsQuick && _random.Next(10) < 7;
                }
            }
            match.Next();
            if (level.UserProcesses != moves)
                (moves, lastMove) = (level.UserProcesses, match.Step);
        }
    }

    ReplayInput? Choose()
    {
        var level = match.Level;
        if (UsesBoosters && _random.Next(6) == 0 && match.Session.ChooseBooster(_random, match.Step) is { } booster)
            return booster;
        if (level.CollectFreeConveyorSlots() <= 0)
            return null;
        if (Thinks && _random.Next(8) > 0 && Bot.Careful.Choose(level, _random) is var (slot, _))
            return new(match.Step, slot);
        return ChooseTap(level, _random, borrows: false) is { } id ? new(match.Step, id) : null;
    }

    /// <summary>Chooses a slot to tap at random, mostly one whose block a container wants now.</summary>
    /// <param name="borrows">Whether to take out also blocks that lie where they belong.</param>
    public static int? ChooseTap(LevelModel level, Random random, bool borrows)
    {
        var taps = level.FindTaps(misplaced: !borrows);
        var wanted = taps.FindAll(slot =>
            slot.Block is { } block
            && level.AllContainers.Exists(container =>
                level.IsValidContainerForInsert(container) && container.Wants(block.Key)
            )
        );
        return (wanted.Count > 0 && random.Next(6) > 0 ? wanted : taps).Random(random)?.ID;
    }
}
