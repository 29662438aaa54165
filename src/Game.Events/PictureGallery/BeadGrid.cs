using Kernel.Level;

namespace Game.Events.PictureGallery;

/// <summary>One cell of a picture. Rows count from the bottom.</summary>
/// <param name="StartColor">The color of the block that lies there at the start.</param>
readonly record struct Bead(int X, int Y, int Color, int StartColor);

/// <summary>The cells of a picture level, from which its icon is drawn.</summary>
sealed record BeadGrid(string Name, IReadOnlyList<Bead> Beads)
{
    public int Columns { get; } = Beads.Select(bead => bead.X + 1).Append(1).Max();
    public int Rows { get; } = Beads.Select(bead => bead.Y + 1).Append(1).Max();

    public static BeadGrid Parse(string name, string levelText)
    {
        var data = LevelData.Parse(levelText);
        var blocks = data.BlockColors.ToLookup(block => block.OwnerID, block => block.Color);
        var beads = data.PictureSlots.Select(slot => new Bead(
            slot.Coord.X,
            slot.Coord.Y,
            slot.Color,
            blocks[slot.ID].FirstOrDefault(slot.Color)
        ));
        return new(name, [.. beads]);
    }

    /// <summary>Reads a level file. A damaged one has no beads; it is reported as an error when it is played.</summary>
    public static BeadGrid Load(ILevelInfo level)
    {
        var name = $"{level.LevelDataReference}.{level.Version}";
        try
        {
            return Parse(name, level.LevelDataReference.Load());
        }
        catch (Exception ex) when (ex is InvalidDataException or IOException or KeyNotFoundException)
        {
            Log.Warning($"[PictureGallery] {level.LayoutId} has no icon: {ex.Message}");
            return new(name, []);
        }
    }
}
