using System.Numerics;
using Kernel.Containers;
using Kernel.Level;
using Levels.Making;
using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>What the conveyor of a composed level looks like. Each chapter prefers one, so that players see where they are.</summary>
enum BoardStyle
{
    /// <summary>A rectangle.</summary>
    Room,

    /// <summary>Follows the outline of the containers.</summary>
    Winding,

    /// <summary>Open above, with a portal on either side.</summary>
    Open,

    /// <summary>Carries some containers on top.</summary>
    Laden,

    /// <summary>Has its corners cut off.</summary>
    Octagon,
}

/// <summary>Places containers in rows, and draws a conveyor around them.</summary>
sealed class Arrangement
{
    const float Gap = 0.24f,
        EdgeGap = 0.14f,
        OutsideGap = 0.2f,
        CrateMargin = 0.19f;

    // What each unit of a cost weighs against a cell of the board.
    const float UsedRoom = 0.5f,
        Unevenness = 0.8f,
        Winding = 2,
        SmallBlocks = 2,
        Variety = 2;

    const int Attempts = 300,
        MaxPerRow = 5,
        MaxColumns = 8,
        MaxRows = 7,
        UnloaderRows = 1;

    readonly BoardStyle _style;
    readonly List<List<Pile>> _rows;
    readonly List<Pile> _outside;
    readonly int _columns,
        _height;

    /// <summary>How many of the rows of cells stay free.</summary>
    readonly int _free;

    Arrangement(List<List<Pile>> rows, BoardStyle style)
    {
        var hasOutside = style == BoardStyle.Laden && rows.Count > 1;
        _style = style;
        _outside = hasOutside ? rows[0] : [];
        _rows = hasOutside ? rows[1..] : rows;
        _columns = CellsFor(_rows.Max(WidthOf));
        _height = CellsFor(_rows.Sum(HeightOf) + (_rows.Count - 1) * Gap);
        // Wide containers need room below and above the cut corners.
        if (style == BoardStyle.Octagon && Math.Max(WidthOf(_rows[0]), WidthOf(_rows[^1])) > WidthBetweenCorners)
            _free = 2;
        _height += _free;
    }

    /// <summary>The picture of the conveyor, as a layout has it.</summary>
    public IReadOnlyList<string> Ring { get; private set; } = [];

    float WidthBetweenCorners => (_columns - 2) * LevelModel.SEGMENT_SIZE - 2 * EdgeGap;

    /// <summary>The rows of cells inside the conveyor, and those that the containers on top of it need.</summary>
    int Rows => _height + (_outside.Count > 0 ? CellsFor(HeightOf(_outside)) : 0);

    bool Fits =>
        _columns <= MaxColumns
        && Rows <= MaxRows
        && (_outside.Count == 0 || WidthOf(_outside) < (_columns + 1) * LevelModel.SEGMENT_SIZE);

    /// <summary>How much room is lost, how uneven the rows are, and how small the blocks will be.</summary>
    float Cost =>
        _columns * _height
        - UsedRoom * _rows.Sum(row => row.Sum(pile => pile.Size.X * pile.Size.Y))
        + Unevenness
            * _rows.Append(_outside).Sum(row => row.Count == 0 ? 0 : HeightOf(row) - row.Min(pile => pile.Size.Y))
        - (_style == BoardStyle.Winding ? Winding * Steps : 0)
        + SmallBlocks * FreeRoom.CostOf(new Vector2(_columns + 2, Rows + 2 + UnloaderRows) * LevelModel.SEGMENT_SIZE);

    /// <summary>The number of neighboring rows that need different numbers of cells.</summary>
    int Steps => _rows.Zip(_rows.Skip(1)).Count(pair => Math.Abs(WidthOf(pair.First) - WidthOf(pair.Second)) > 2);

    /// <summary>A container with everything that lies on it.</summary>
    sealed record Pile(SketchContainer Ground)
    {
        public Vector2 Size { get; } =
            new Vector2(Ground.Size.X, Ground.Size.Y) * ContainerModel.SLOT_SIZE
            + new Vector2(ContainerKind.Plain.Margin + (Ground.IsCrate ? CrateMargin : 0));
    }

    /// <summary>Sets the containers' positions. Returns <c>null</c> if no attempt fits.</summary>
    public static Arrangement? Make(IReadOnlyList<SketchContainer> containers, BoardStyle style, Random random)
    {
        var piles = containers
            .Where(container => container is { Below: null, IsOnField: true })
            .Select(ground => new Pile(ground))
            .ToArray();
        Arrangement? best = null;
        var least = float.MaxValue;
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            random.Shuffle(piles);
            var arrangement = new Arrangement(Split(piles, random), style);
            var cost = arrangement.Cost + Variety * random.NextSingle();
            if (cost >= least || !arrangement.Fits)
                continue;
            arrangement.Place(containers);
            if (AreLinksShort(containers))
                (best, least) = (arrangement, cost);
        }
        if (best == null)
            return null;
        best.Place(containers);
        best.DrawRing(containers);
        return best;
    }

    static List<List<Pile>> Split(Pile[] piles, Random random)
    {
        var rows = new List<List<Pile>>();
        for (var i = 0; i < piles.Length; )
        {
            var count = Math.Min(piles.Length - i, random.Next(1, MaxPerRow + 1));
            rows.Add([.. piles.AsSpan(i, count)]);
            i += count;
        }
        return rows;
    }

    void Place(IReadOnlyList<SketchContainer> containers)
    {
        PlacePiles();
        foreach (var container in containers.Where(container => container.Below != null))
            PlaceOnTop(container, containers);
    }

    void PlacePiles()
    {
        var spare = (_height - _free) * LevelModel.SEGMENT_SIZE - _rows.Sum(HeightOf);
        var gap = Math.Min(spare / (_rows.Count + 0.6f), 1);
        var top = (_rows.Sum(HeightOf) + (_rows.Count - 1) * gap) / 2;
        var widest = _rows.Max(WidthOf);
        foreach (var row in _rows)
        {
            Place(row, top - HeightOf(row) / 2, widest);
            top -= HeightOf(row) + gap;
        }
        if (_outside.Count > 0)
            Place(
                _outside,
                (_height / 2f + 1) * LevelModel.SEGMENT_SIZE + OutsideGap + HeightOf(_outside) / 2,
                (_columns + 1) * LevelModel.SEGMENT_SIZE
            );
    }

    /// <summary>Centers a row. One that is nearly as wide as the widest lines up with it.</summary>
    static void Place(List<Pile> row, float height, float widest)
    {
        var width = WidthOf(row);
        var gap = Gap + (row.Count > 1 && widest - width < 1 ? (widest - width) / (row.Count - 1) : 0);
        var left = -(row.Sum(pile => pile.Size.X) + (row.Count - 1) * gap) / 2;
        foreach (var pile in row)
        {
            pile.Ground.Position = new(left + pile.Size.X / 2, height);
            left += pile.Size.X + gap;
        }
    }

    /// <summary>Puts a cover at one edge of what it lies on, and a second one at the other.</summary>
    static void PlaceOnTop(SketchContainer cover, IReadOnlyList<SketchContainer> containers)
    {
        var below = cover.Below!;
        var isSecond = containers.First(other => other.Below == below) != cover;
        var reach =
            new Vector2(below.Size.X - cover.Size.X, below.Size.Y - cover.Size.Y) * ContainerModel.HALF_SLOT_SIZE;
        var edge = cover.IsTurned ? new Vector2(-reach.X, 0) : new Vector2(0, reach.Y);
        cover.Position = below.Position + (cover.LiesLow != isSecond ? -edge : edge);
    }

    static bool AreLinksShort(IReadOnlyList<SketchContainer> containers) =>
        containers.All(container =>
            container.Features.TrueForAll(feature =>
                feature.Ingredient is not Link link
                || link.Reaches(container, containers.First(other => other.Name == feature.Value))
            )
        );

    void DrawRing(IReadOnlyList<SketchContainer> containers)
    {
        var widths = new int[_height];
        for (var row = 0; row < _height; row++)
            widths[row] =
                _style == BoardStyle.Winding ? WidthAt(row)
                : _style == BoardStyle.Octagon && _columns > 2 && (row == 0 || row == _height - 1) ? _columns - 2
                : _columns;
        var ring = TryDraw(widths);
        if (ring == null)
        {
            Array.Fill(widths, _columns);
            ring = TryDraw(widths)!;
        }
        Ring = ring;
        if (_style != BoardStyle.Open)
            return;
        Ring = [$"1{ring[1][1..^1]}1", .. ring[2..]];
        // A picture is centered, so the conveyor has moved up.
        foreach (var container in containers)
            container.Position += new Vector2(0, LevelModel.SEGMENT_SIZE / 2);
    }

    /// <summary>Returns how many cells the containers beside a row of cells need.</summary>
    int WidthAt(int row)
    {
        var top = (_height / 2f - row) * LevelModel.SEGMENT_SIZE;
        var reach = _rows
            .SelectMany(piles => piles)
            .Where(pile =>
                pile.Ground.Position.Y - pile.Size.Y / 2 - EdgeGap < top
                && pile.Ground.Position.Y + pile.Size.Y / 2 + EdgeGap > top - LevelModel.SEGMENT_SIZE
            )
            .Select(pile => Math.Abs(pile.Ground.Position.X) + pile.Size.X / 2)
            .DefaultIfEmpty(0)
            .Max();
        var width = Math.Max(2 - _columns % 2, CellsFor(2 * reach));
        return width + (_columns - width) % 2;
    }

    /// <summary>Draws the cells that touch the field. Returns <c>null</c> if they form no simple loop.</summary>
    string[]? TryDraw(int[] widths)
    {
        // A waist or a nose of one row would make the conveyor touch itself.
        for (var row = 1; row < widths.Length - 1; row++)
            widths[row] = Math.Max(widths[row], Math.Min(widths[row - 1], widths[row + 1]));
        var size = new Vector2Int(_columns + 2, widths.Length + 2);
        var cells =
            from y in Enumerable.Range(0, size.Y)
            from x in Enumerable.Range(0, size.X)
            let cell = new Vector2Int(x, y)
            where !IsField(cell) && cell.GetNeighborFull().Any(IsField)
            select cell;
        var ring = cells.ToHashSet();
        var start = new Vector2Int(size.X / 2, size.Y - 1);
        if (ring.Any(cell => cell.GetNeighbor().Count(ring.Contains) != 2))
            return null;
        return
        [
            .. Enumerable
                .Range(0, size.Y)
                .Select(y => string.Concat(Enumerable.Range(0, size.X).Select(x => SignAt(new(x, y))))),
        ];

        char SignAt(Vector2Int cell) =>
            cell == start ? 'S'
            : ring.Contains(cell) ? '#'
            : '.';

        bool IsField(Vector2Int cell) =>
            cell.Y > 0 && cell.Y <= widths.Length && Math.Abs(2 * cell.X - size.X + 1) < widths[cell.Y - 1];
    }

    static int CellsFor(float length) => (int)MathF.Ceiling((length + 2 * EdgeGap) / LevelModel.SEGMENT_SIZE);

    static float WidthOf(List<Pile> row) => row.Sum(pile => pile.Size.X) + (row.Count - 1) * Gap;

    static float HeightOf(List<Pile> row) => row.Max(pile => pile.Size.Y);
}
