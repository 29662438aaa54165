using System.Globalization;
using System.Numerics;
using Kernel.Art;
using Levels.Ideas;

namespace Levels.Layouts;

/// <summary>The size and position of a container.</summary>
/// <param name="Color">The index of the color that it requires, or <c>null</c> to leave that to the generator.</param>
readonly record struct ContainerSpot(Vector2Int Size, Vector2 Position, int Layer, int? Color)
{
    /// <summary>In degrees, counter-clockwise.</summary>
    public float Rotation { get; init; }

    /// <summary>In a set piece, the letters of the colors row by row if the container requires several.</summary>
    public string Colors { get; init; } = "";

    /// <summary>In a set piece, the blocks row by row as far as they are given.</summary>
    public string Blocks { get; init; } = "";

    /// <summary>In a set piece, the mechanics on the container.</summary>
    public IReadOnlyList<SketchFeature> Features { get; init; } = [];
}

/// <summary>The shape of the conveyor and the positions of the containers.</summary>
/// <param name="Ring">A picture of the conveyor, row by row: S is its start.</param>
sealed record Layout(string Name, IReadOnlyList<string> Ring, IReadOnlyList<ContainerSpot> Spots)
{
    const string File = "Layouts/Layouts.txt",
        SetPieceFile = "Layouts/SetPieces.txt",
        Crate = "crate",
        ExtraWord = "with ";

    static readonly Dictionary<string, int> Colors = BlockColorPalette
        .All.Index()
        .ToDictionary(color => color.Item.Name.ToLowerInvariant(), color => color.Index);

    public static IReadOnlyDictionary<string, Layout> All { get; } =
        ReadFile(File)
            .Values.Concat(ReadFile(SetPieceFile).Values.Select(layout => layout with { IsSetPiece = true }))
            .ToDictionary(layout => layout.Name);

    /// <summary>Stands for a board that is made for its containers.</summary>
    public static Layout Own { get; } = new("own", [], []);

    /// <summary>Whether the containers form a picture that one level shows.</summary>
    public bool IsSetPiece { get; init; }

    /// <inheritdoc cref="Sketch.Extras"/>
    public IReadOnlyList<SketchFeature> Extras { get; init; } = [];

    public Layout Mirrored() =>
        new(
            Name,
            [.. Ring.Select(row => string.Concat(row.Reverse()))],
            [
                .. Spots.Select(spot =>
                    spot with
                    {
                        Position = spot.Position with { X = -spot.Position.X },
                        Rotation = -spot.Rotation,
                    }
                ),
            ]
        );

    static Dictionary<string, Layout> ReadFile(string path) =>
        Read(System.IO.File.ReadAllText(Path.Combine(AppContext.BaseDirectory, path)));

    /// <summary>Parses the layouts. The format is described at the top of the file.</summary>
    public static Dictionary<string, Layout> Read(string text)
    {
        var layouts = new Dictionary<string, Layout>();
        foreach (var block in text.ReplaceLineEndings("\n").Split("\n\n").Skip(1))
        {
            var lines = block.Trim().Split('\n');
            var head = lines[0].Split([": ", ", "], StringSplitOptions.None);
            var basis = head.Length > 1 ? layouts[head[1]] : new("", [], []);
            var ring = lines.Skip(1).Where(line => !line.Contains(' ')).ToArray();
            var rest = lines.Skip(1 + ring.Length).ToLookup(line => line.StartsWith(ExtraWord));
            var spots = rest[false].SelectMany(ReadSpots);
            layouts.Add(
                head[0],
                new(
                    head[0],
                    ring.Length > 0 ? ring : basis.Ring,
                    [.. head.Contains("no trays") ? [] : basis.Spots, .. spots]
                )
                {
                    Extras = [.. rest[true].Select(line => SketchFeature.Parse(line[ExtraWord.Length..]))],
                }
            );
        }
        return layouts;
    }

    static IEnumerable<ContainerSpot> ReadSpots(string line)
    {
        var parts = line.TrimEnd(')').Split(" (");
        var words = parts[0].Split(' ');
        var size = Array.ConvertAll(words[0].Split('x'), int.Parse);
        var look = words.AsSpan(3);
        var layer = TakeNumber(ref look, "on");
        var rotation = TakeNumber(ref look, "turn");
        var color = look.Length == 0 ? Crate : look[0];
        var blocks = look.Length > 1 ? look[1] : "";
        return from y in Places(words[2])
            from x in Places(words[1])
            select new ContainerSpot(
                new(size[0], size[1]),
                new(x, y),
                (int)layer,
                Colors.TryGetValue(color, out var index) ? index : null
            )
            {
                Rotation = rotation,
                Colors = color == Crate || Colors.ContainsKey(color) ? "" : color.Replace("/", ""),
                Blocks = blocks.Replace("/", ""),
                Features = parts.Length > 1 ? [.. parts[1].Split(", ").Select(SketchFeature.Parse)] : [],
            };
    }

    /// <summary>Removes a word and the number after it, if the words start with it.</summary>
    static float TakeNumber(ref Span<string> words, string name)
    {
        if (words.Length == 0 || words[0] != name)
            return 0;
        var number = float.Parse(words[1], CultureInfo.InvariantCulture);
        words = words[2..];
        return number;
    }

    /// <summary>Parses coordinates: "0/±2.5" gives three.</summary>
    static IEnumerable<float> Places(string text) =>
        text.Split('/')
            .SelectMany(place => place[0] == '±' ? ["-" + place[1..], place[1..]] : new[] { place })
            .Select(place => float.Parse(place, CultureInfo.InvariantCulture))
            .Order();
}
