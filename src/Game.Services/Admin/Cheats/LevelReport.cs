/*
 * Writes a text report of a level: its request and layout, its boxes, the shapes of its blocks and
 * slots, and whether the two sides match. Blocks and slots are first reduced to keys of color and
 * shape, with open values filled in where the level allows it; the sections then only count those
 * keys. Validate runs twice over the same two lists, once ignoring color and once with it.
 */
using Kernel.Blocks;
using Kernel.Level;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PictureBoxes;

namespace Game.Services.Admin;

/// <summary>Describes a level and checks that its blocks and slots match in shape and color.</summary>
static class LevelReport
{
    const int ShapesPerLine = 3;

    /// <summary>
    /// BlockShape.Count is the upper bound of the shapes and also stands for "no shape" in a key,
    /// as HasShape tests, so it is not listed here.
    /// </summary>
    static readonly BlockShape[] Shapes =
    [
        .. Enum.GetValues<BlockShape>().Where(shape => shape is >= 0 and < BlockShape.Count),
    ];

    public static string Of(LevelModel? level) =>
        level == null ? "Level info: unavailable" : string.Join('\n', Lines(level));

    static IEnumerable<string> Lines(LevelModel level)
    {
        yield return "Level Info";
        if (level.GameParams is { } request)
            yield return $"Game: {request.GameID} | Source: {request.Source} | Level: {request.LevelId}";
        if (level.LevelInfo is { } info)
            yield return $"Layout: {info.LayoutId} | v{info.Version} | {info.Difficulty}";

        // Storage containers are left out here, and so from the box counts and from the slots that
        // blocks are compared with.
        var containers = level.GetObjects<Kernel.Containers.ContainerModel>().Where(box => !box.IsStorage).ToList();
        var pictures = level.GetObjects<PictureBoxModel>();
        var generated = containers.Count(container => container.IsGenerator);
        // With 10 containers, 2 of them generators, and 3 picture boxes, this gives total=13,
        // regular=8, generator=2 and picture=3.
        yield return $"Boxes: total={containers.Count + pictures.Length} | regular={containers.Count - generated} | "
            + $"generator={generated} | picture={pictures.Length}";
        // Max throws on an empty sequence, so a level without picture boxes gets no such line.
        if (pictures.Length > 0)
            yield return $"PictureBox max group: {pictures.Max(LargestMisplacedGroup)}";

        List<BlockKey> figures = [.. level.GetFeatures<IBlock>().Select(KeyOf)];
        // Slot keys may leave color or shape open. A slot with color -1 and no shape that holds a
        // block of color 3 takes color 3 and the block's shape; a slot with color 2 keeps 2
        // whatever lies on it. An empty slot keeps its key as it is.
        List<BlockKey> slots =
        [
            .. containers.SelectMany(container => container.Slots).Select(slot => Complete(slot.SlotKey, slot.Block)),
            .. pictures.SelectMany(picture => picture.Slots).Select(slot => Complete(slot.SlotKey, slot.Block)),
        ];
        // Figures are totalled by those that have a shape, slots by all of them, so only slots can
        // show up as unresolved. Setting color to 0 makes blocks of one shape count as one kind
        // whatever their color. A level can therefore pass the shape check and fail the color
        // check, which also leaves out keys with a negative color.
        IEnumerable<string>[] sections =
        [
            CountShapes("Figures", figures, figures.Count(HasShape)),
            CountShapes("Box slots", slots, slots.Count),
            Validate("Shape", figures, slots, HasShape, key => key with { Color = 0 }, key => $"{key.Shape}"),
            Validate(
                "Color",
                figures,
                slots,
                key => HasShape(key) && key.Color >= 0,
                key => key,
                key => $"C{key.Color} {key.Shape}"
            ),
        ];
        foreach (var line in sections.SelectMany(section => section))
            yield return line;
    }

    /// <summary>
    /// Counts slots whose block does not match them, and gives 0 when the analyzer finds no group.
    /// </summary>
    static int LargestMisplacedGroup(PictureBoxModel picture) =>
        new GridBlockGroupAnalyzer((slot, block) => !slot.IsMatch(block)).TryGetMaxGroup(picture, out var group)
            ? group.Count
            : 0;

    static bool HasShape(BlockKey key) => key.Shape != BlockShape.Count;

    /// <summary>
    /// A negative color means that the key has none. A hidden block then supplies its hidden color,
    /// and a color keeper the color of the block it refers to; the hidden case is tested first and
    /// wins if both apply. Other blocks keep their key.
    /// </summary>
    static BlockKey KeyOf(IBlock block) =>
        block switch
        {
            BlockHiddenModel { Color: < 0 } hidden => block.Key with { Color = hidden.HiddenColor },
            IFeatureSlaveColorKeeper keeper when block.Key.Color < 0 => block.Key with { Color = keeper.Block.Color },
            _ => block.Key,
        };

    /// <summary>Fills what a slot leaves open from the block on it.</summary>
    static BlockKey Complete(BlockKey slot, IBlock? block) =>
        block == null
            ? slot
            : new(slot.Color < 0 ? KeyOf(block).Color : slot.Color, HasShape(slot) ? slot.Shape : block.Key.Shape);

    static IEnumerable<string> CountShapes(string title, List<BlockKey> keys, int total)
    {
        yield return $"{title}: total={total}";
        // Keys without a shape are reported apart: 12 slots of which 9 have a shape give
        // detected=9 and unresolved=3.
        var detected = keys.Count(HasShape);
        if (detected < total)
            yield return $"  detected={detected} | unresolved={total - detected}";
        foreach (var line in Shapes.Chunk(ShapesPerLine))
            yield return "  "
                + string.Join(" | ", line.Select(shape => $"{shape}={keys.Count(key => key.Shape == shape)}"));
    }

    static IEnumerable<string> Validate(
        string title,
        List<BlockKey> figures,
        List<BlockKey> slots,
        Func<BlockKey, bool> isCounted,
        Func<BlockKey, BlockKey> groupOf,
        Func<BlockKey, string> nameOf
    )
    {
        // A lookup returns an empty group for a key it lacks, so a kind that exists on one side
        // only still gets a row, with 0 on the other.
        var held = figures.Where(isCounted).ToLookup(groupOf);
        var wanted = slots.Where(isCounted).ToLookup(groupOf);
        var rows = held.Concat(wanted)
            .Select(group => group.Key)
            .Distinct()
            .OrderBy(key => (key.Color, key.Shape))
            .Select(key => (Name: nameOf(key), Figures: held[key].Count(), Slots: wanted[key].Count()))
            .ToList();
        // The delta is slots minus figures: 4 figures and 6 slots give 2, and a negative number
        // means too many figures. One unequal row makes the result MISMATCH, while no rows at all
        // count as OK.
        return
        [
            $"{title} validation: {(rows.TrueForAll(row => row.Figures == row.Slots) ? "OK" : "MISMATCH")}",
            .. rows.Select(row =>
                $"  {row.Name}: figures={row.Figures} | slots={row.Slots} | delta={row.Slots - row.Figures}"
            ),
        ];
    }
}
