namespace Levels.Making;

/// <summary>A grid of letters with the size of a container.</summary>
sealed record Pattern(IReadOnlyList<string> Rows)
{
    public static IReadOnlyList<Pattern> Groups { get; } = Read("Patterns.txt");
    public static IReadOnlyList<Pattern> Pictures { get; } = Read("Pictures.txt");

    public Vector2Int Size => new(Rows[0].Length, Rows.Count);

    /// <summary>Returns a pattern with a group for each row, or for each half of a single row.</summary>
    public static Pattern Rowwise(Vector2Int size) =>
        new(
            size.Y == 1
                ? [new string('a', size.X / 2).PadRight(size.X, 'b')]
                : [.. Enumerable.Range(0, size.Y).Select(row => new string((char)('a' + row), size.X))]
        );

    /// <summary>The letters row by row.</summary>
    public string Cells(bool flipX, bool flipY)
    {
        var rows = flipY ? Rows.Reverse() : Rows;
        return string.Concat(rows.Select(row => flipX ? string.Concat(row.Reverse()) : row));
    }

    /// <summary>The first paragraph explains the file.</summary>
    static List<Pattern> Read(string file) =>
        [
            .. File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Making", file))
                .ReplaceLineEndings("\n")
                .Split("\n\n")
                .Skip(1)
                .Select(block => new Pattern(block.Trim().Split('\n'))),
        ];
}
