using System.Numerics;
using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>A mechanic on a container or on some of its cells, such as "ice 2" or "bomb@7 15".</summary>
readonly record struct SketchFeature(string Kind, IReadOnlyList<int> Cells, string Value)
{
    public SketchFeature(string kind, object value)
        : this(kind, [], $"{value}") { }

    public Ingredient Ingredient { get; } = Ingredient.Find(Kind);

    /// <inheritdoc cref="Effect.Closes"/>
    public bool Closes => Ingredient.Effect == Effect.Closes && Kind == Ingredient.Name;

    public static SketchFeature Parse(string text)
    {
        var words = text.Split(' ', 2);
        var parts = words[0].Split('@');
        return new(
            parts[0],
            parts.Length == 1 ? [] : [.. parts[1].Split('+').SelectMany(ParseCells)],
            words.Length == 1 ? "" : words[1]
        );
    }

    /// <summary>Parses "3" and "3-8".</summary>
    static IEnumerable<int> ParseCells(string text)
    {
        var ends = text.Split('-').Select(int.Parse).ToList();
        return Enumerable.Range(ends[0], ends[^1] - ends[0] + 1);
    }
}

/// <summary>A container of a <see cref="Sketch"/>, with one letter per cell.</summary>
sealed class SketchContainer
{
    public const char Free = '.',
        Crate = '-';

    public required string Name { get; init; }
    public required Vector2Int Size { get; init; }

    /// <summary>The letter of the color that each cell requires. A crate requires none.</summary>
    public required string Wants { get; set; }

    /// <summary>The letter of the block that each cell starts with, or <see cref="Free"/>.</summary>
    public required string Holds { get; set; }

    /// <summary>The container that it lies on, or <c>null</c>.</summary>
    public SketchContainer? Below { get; init; }

    /// <summary>Whether it lies at the lower edge of the container below, or at the right one if it is turned.</summary>
    public bool LiesLow { get; init; }

    /// <summary>Whether rows and columns are exchanged, compared with the sketch.</summary>
    public bool IsTurned { get; init; }

    /// <summary>Whether the idea is solved once it has left.</summary>
    public bool IsLast { get; init; }

    public List<SketchFeature> Features { get; init; } = [];
    public Vector2 Position { get; set; }

    /// <summary>In degrees, counter-clockwise.</summary>
    public float Rotation { get; init; }

    /// <summary>Whether it has a place of its own, unlike a back side or a container in a generator.</summary>
    public bool IsOnField => !Features.Exists(feature => feature.Ingredient.Effect == Effect.Stows);

    public bool IsCrate => Wants[0] == Crate;
    public bool IsClosed => Features.Exists(feature => feature.Closes);

    /// <summary>The number of layers that it stands above the ground. Only fog shows the difference.</summary>
    public int Raised { get; set; }

    public int Layer => Below == null ? Raised : Below.Layer + 1;
    public SketchContainer Ground => Below == null ? this : Below.Ground;

    /// <summary>Parses "^F r bbb (ice 1)". The color may also be given for each cell, like the blocks.</summary>
    /// <param name="before">The containers so far. Each ^ puts the container one layer higher.</param>
    public static SketchContainer Parse(string text, IReadOnlyList<SketchContainer> before)
    {
        var words = text.Split(' ', 4);
        if (words.Length < 3 || words[2].Split('/').DistinctBy(row => row.Length).Count() > 1)
            throw new InvalidDataException($"'{text}' needs a name, a color and rows of the same length");
        var name = words[0].TrimStart('^');
        var layer = words[0].Length - name.Length;
        var rows = words[2].Split('/');
        var wants = words[1] == "crate" ? $"{Crate}" : words[1].Replace("/", "");
        var size = new Vector2Int(rows[0].Length, rows.Length);
        return new()
        {
            Name = name.TrimEnd('!'),
            IsLast = name.EndsWith('!'),
            Size = size,
            Wants = wants.Length == 1 ? new(wants[0], size.X * size.Y) : wants,
            Holds = string.Concat(rows),
            Below = layer == 0 ? null : before.Last(container => container.Layer == layer - 1),
            Features = words.Length < 4 ? [] : [.. words[3].Trim('(', ')').Split(", ").Select(SketchFeature.Parse)],
        };
    }

    /// <summary>Returns a copy, which may be mirrored, and after that turned.</summary>
    /// <param name="prefix">Goes before its name.</param>
    public SketchContainer Copy(
        SketchContainer? below,
        bool flipX = false,
        bool flipY = false,
        bool turn = false,
        string prefix = ""
    )
    {
        var order = Enumerable.Range(0, Wants.Length).Select(SourceOf).ToList();
        return new()
        {
            Name = prefix + Name,
            IsLast = IsLast,
            Size = turn ? new(Size.Y, Size.X) : Size,
            Wants = string.Concat(order.Select(cell => Wants[cell])),
            Holds = string.Concat(order.Select(cell => Holds[cell])),
            Below = below,
            Raised = Raised,
            LiesLow = LiesLow != flipY,
            IsTurned = IsTurned != turn,
            Features =
            [
                .. Features.Select(feature =>
                    feature with
                    {
                        Cells = [.. feature.Cells.Select(cell => order.IndexOf(cell)).Order()],
                    }
                ),
            ],
        };

        int SourceOf(int cell)
        {
            var (x, y) = turn ? (cell / Size.Y, cell % Size.Y) : (cell % Size.X, cell / Size.X);
            return (flipX ? Size.X - 1 - x : x) + (flipY ? Size.Y - 1 - y : y) * Size.X;
        }
    }

    /// <summary>Adds a mechanic.</summary>
    /// <returns><c>true</c></returns>
    public bool Add(SketchFeature feature)
    {
        Features.Add(feature);
        return true;
    }

    /// <summary>Empties cells with blocks of one color, and returns the blocks.</summary>
    public string Take(List<int> cells)
    {
        var taken = new string(Holds[cells[0]], cells.Count);
        Holds = string.Concat(Holds.Select((held, cell) => cells.Contains(cell) ? Free : held));
        return taken;
    }

    /// <summary>Returns whether a cell holds a block that belongs elsewhere.</summary>
    public bool IsMisplaced(int cell) => Holds[cell] != Free && Holds[cell] != Wants[cell];

    /// <summary>Returns the groups of misplaced blocks that a tap takes together.</summary>
    public List<List<int>> Groups()
    {
        var groups = new List<List<int>>();
        var seen = new HashSet<int>();
        for (var cell = 0; cell < Holds.Length; cell++)
            if (IsMisplaced(cell) && !seen.Contains(cell))
            {
                var group = new List<int>();
                Spread(cell, group);
                groups.Add(group);
            }
        return groups;

        void Spread(int cell, List<int> group)
        {
            if (!seen.Add(cell))
                return;
            group.Add(cell);
            foreach (var next in Beside(cell).Where(next => Holds[next] == Holds[cell] && IsMisplaced(next)))
                Spread(next, group);
        }
    }

    /// <summary>Returns the cells that share a side with a cell.</summary>
    public IEnumerable<int> Beside(int cell)
    {
        var (x, y) = (cell % Size.X, cell / Size.X);
        if (x > 0)
            yield return cell - 1;
        if (x < Size.X - 1)
            yield return cell + 1;
        if (y > 0)
            yield return cell - Size.X;
        if (y < Size.Y - 1)
            yield return cell + Size.X;
    }
}
