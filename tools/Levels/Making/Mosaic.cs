using System.Numerics;
using Kernel.Blocks;
using Kernel.Level;
using Kernel.Mechanics.PictureBoxes;
using Levels.Layouts;
using Levels.Proofs;

namespace Levels.Making;

/// <summary>Turns a grid of colors into a picture box level, and finds its solution in the real game.</summary>
static class Mosaic
{
    /// <summary>The characters of a grid, by color index. Any other character leaves its cell out.</summary>
    const string ColorNames = "0123456789abcdefghijk";

    const int Attempts = 12;
    const float MinDensity = 0.55f,
        MaxDensity = 1.2f;

    /// <param name="rows">The picture from the top, one character per cell.</param>
    /// <returns>A proven level, or <c>null</c> if no arrangement of the blocks could be won.</returns>
    public static (LevelData Level, Proof Proof)? Make(IReadOnlyList<string> rows, int seed)
    {
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var level = Lay(rows);
            Scramble(level, new(seed * Attempts + attempt));
            var segments = level.ConveyorSegments.Count;
            for (var slots = (int)(segments * MinDensity); slots <= segments * MaxDensity; slots += 1 + segments / 10)
            {
                // The game may remove one slot later.
                if (
                    Solve(level, slots - 1) is { } withOneLess
                    && Solve(level, slots) is { } taps
                    && Prover.FindFault(level, new(taps, withOneLess), isStrict: false) == null
                )
                    return (level, new(taps, withOneLess));
            }
        }
        return null;
    }

    /// <summary>Creates the empty picture inside a conveyor that just fits around it.</summary>
    public static LevelData Lay(IReadOnlyList<string> rows)
    {
        var size = new Vector2(rows.Max(row => row.Length), rows.Count);
        var ring = (size + Vector2.One) * PictureBoxModel.SLOT_SIZE / LevelModel.SEGMENT_SIZE;
        var (width, height) = ((int)MathF.Ceiling(ring.X), (int)MathF.Ceiling(ring.Y));
        var edge = new string('#', width + 2);
        var level = new LevelData { Version = 1 };
        Ring.Build(
            [
                edge,
                .. Enumerable.Repeat($"#{new string('.', width)}#", height),
                edge.Remove(edge.Length / 2, 1).Insert(edge.Length / 2, "S"),
            ],
            level
        );

        var box = new PictureBoxData
        {
            ID = level.GetNextInstanceId(),
            Position = (Vector2.One - size) * PictureBoxModel.HALF_SLOT_SIZE,
        };
        level.PictureBoxes.Add(box);
        foreach (var (y, row) in rows.Reverse().Index())
        foreach (var (x, name) in row.Index().Where(cell => ColorNames.Contains(cell.Item)))
        {
            var slot = new PictureSlotData
            {
                ID = level.GetNextInstanceId(),
                OwnerId = box.ID,
                Coord = new(x, y),
                Color = ColorNames.IndexOf(name),
            };
            level.PictureSlots.Add(slot);
        }
        LevelOverlaps.Compute(level);
        return level;
    }

    /// <summary>Deals the blocks in patches of 2 × 2, preferring wrong colors that join no neighboring patch.</summary>
    static void Scramble(LevelData level, Random random)
    {
        var left = level.PictureSlots.CountBy(slot => slot.Color).ToDictionary();
        var misplaced = new Dictionary<Vector2Int, int>();
        var patches = level
            .PictureSlots.GroupBy(slot => (slot.Coord.X / 2, slot.Coord.Y / 2))
            .OrderBy(_ => random.Next());
        foreach (var patch in patches)
        {
            var around = patch
                .SelectMany(slot => slot.Coord.GetNeighborFull())
                .Select(at => misplaced.GetValueOrDefault(at, -1))
                .ToHashSet();
            var color = -1;
            foreach (var slot in patch)
            {
                if (left.GetValueOrDefault(color) == 0)
                    color = left
                        .Keys.Where(other => left[other] > 0)
                        .MinBy(other =>
                            (around.Contains(other) ? 5 : 0)
                            + patch.Count(cell => cell.Color == other)
                            + random.NextSingle()
                        );
                left[color]--;
                if (color != slot.Color)
                    misplaced[slot.Coord] = color;
                level.BlockColors.Add(
                    new()
                    {
                        ID = level.GetNextInstanceId(),
                        OwnerID = slot.ID,
                        Color = color,
                    }
                );
            }
        }
    }

    /// <summary>Plays the level, always tapping the group that leaves the fewest blocks on the conveyor.</summary>
    public static List<int>? Solve(LevelData level, int slots)
    {
        level.SetSlots(slots);
        using var game = new Rehearsal(level, frameRate: 20);
        var taps = new List<int>();
        while (!game.IsWon)
        {
            var next = game
                .Level.GetObjects<PictureSlotModel>()
                .Where(slot => slot.CanExtract)
                .MinBy(slot => CountWaitingAfter(game.Level, slot));
            if (next == null || !game.Tap(next.ID))
                return null;
            taps.Add(next.ID);
        }
        return taps;
    }

    static int CountWaitingAfter(LevelModel level, PictureSlotModel tapped)
    {
        var taken = tapped.PictureModel.GetSameBlocks(tapped).Take(level.CollectFreeConveyorSlots()).ToList<IBlock>();
        var free = tapped
            .PictureModel.Slots.Where(slot => slot.IsEmpty || taken.Contains(slot.Block!))
            .CountBy(slot => slot.SlotKey)
            .ToDictionary();
        return level
            .Conveyor.Slots.Select(slot => slot.Block)
            .OfType<IBlock>()
            .Concat(taken)
            .CountBy(block => block.Key)
            .Sum(kind => Math.Max(0, kind.Value - free.GetValueOrDefault(kind.Key)));
    }
}
