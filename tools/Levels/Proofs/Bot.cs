using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
using Levels.Search;

namespace Levels.Proofs;

/// <summary>
/// One of the three <see cref="Players"/> in the real game, for levels with mechanics that the search cannot play.
/// </summary>
/// <param name="costOf">Scores a tap; the lowest is made.</param>
sealed class Bot(Func<Bot.Option, int> costOf)
{
    const int LongestGame = 150,
        FrameRate = 10,
        FreshSeed = 1001;

    public static Bot Thoughtless { get; } = new(_ => 0);
    public static Bot Hasty { get; } = new(option => -option.Delivered);

    /// <summary>Weighs a tap as <see cref="Board.Disorder"/> does, but does not foresee what it uncovers.</summary>
    public static Bot Careful { get; } =
        new(option =>
            option.FreeAfter <= 0 && option.Completed == 0
                ? int.MaxValue
                : -3 * option.FreeAfter - 2 * (option.Delivered + option.Released + option.Completed)
        );

    /// <summary>A possible tap and what a player can expect of it.</summary>
    /// <param name="Delivered">The tapped blocks that have a free cell.</param>
    /// <param name="Released">The waiting blocks that move into the emptied cells.</param>
    /// <param name="Completed">The containers that it completes.</param>
    /// <param name="FreeAfter">The conveyor slots that are free afterwards.</param>
    public readonly record struct Option(int Slot, int Delivered, int Released, int Completed, int FreeAfter);

    /// <summary>Rates a level by other games than those for which it was chosen.</summary>
    public static Rating Rate(LevelData level, int games) =>
        new(
            Thoughtless.WinRate(level, games, FreshSeed),
            Hasty.WinRate(level, games, FreshSeed),
            Careful.WinRate(level, games, FreshSeed)
        );

    public int WinRate(LevelData level, int games, int firstSeed = 1) =>
        (int)MathF.Round(100f * Enumerable.Range(firstSeed, games).Count(seed => Wins(level, seed)) / games);

    /// <summary>Returns the possible taps, the one that this player would make first.</summary>
    public IEnumerable<Option> Rank(LevelModel level, Random random) =>
        FindOptions(level).OrderBy(costOf).ThenBy(_ => random.Next());

    bool Wins(LevelData level, int seed)
    {
        var random = new Random(seed);
        using var game = new Rehearsal(level, FrameRate, seed: seed);
        for (var taps = 0; taps < LongestGame && game.Level.Locked == LockedValue.None; taps++)
        {
            // The game refuses a group for which only reserved slots are free.
            var options = Rank(game.Level, random);
            if (!options.Any(option => game.Tap(option.Slot) || game.Level.Locked != LockedValue.None))
                break;
        }
        return game.IsWon;
    }

    static List<Option> FindOptions(LevelModel level)
    {
        var options = new List<Option>();
        var seen = new HashSet<IBlock>();
        foreach (var slot in level.GetObjects<IExtractSlot>())
        {
            if (!slot.CanExtract || slot is IInsertableSlot { HasInstalledBlock: true } || seen.Contains(slot.Block!))
                continue;
            var group = slot.Extract(default).Blocks;
            seen.UnionWith(group);
            options.Add(Foresee(level, slot, [.. group.Take(level.CollectFreeConveyorSlots())]));
        }
        return options;
    }

    static Option Foresee(LevelModel level, IExtractSlot tapped, List<IBlock> taken)
    {
        var waiting = level.Conveyor.Slots.Select(slot => slot.Block).OfType<IBlock>().Select(KeyOf).ToList();
        var arriving = taken.ConvertAll(KeyOf);
        var (delivered, released, completed) = (0, 0, 0);
        foreach (var container in level.AllContainers.Where(level.IsValidContainerForInsert))
        {
            var lacking = container.GetRemainingCount();
            foreach (var slot in container.Slots.Where(IsFree))
            {
                if (arriving.Remove(slot.SlotKey))
                    delivered++;
                else if (waiting.Remove(slot.SlotKey))
                    released++;
                else
                    continue;
                if (--lacking == 0)
                    completed++;
            }
        }
        return new(
            tapped.ID,
            delivered,
            released,
            completed,
            level.CollectFreeConveyorSlots() - arriving.Count + released
        );

        bool IsFree(ContainerSlotModel slot) => slot.IsAvailable && (slot.Block == null || taken.Contains(slot.Block));
    }

    /// <summary>Returns a block's kind. The painter shows which color a hidden block will get.</summary>
    static BlockKey KeyOf(IBlock block) =>
        block is IHiddenBlock { IsHiddenColor: true } hidden ? new(hidden.PrecalculatedColor, hidden.Shape) : block.Key;
}
