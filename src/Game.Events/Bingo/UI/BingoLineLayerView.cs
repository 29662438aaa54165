using System.Numerics;
using Engine.Graphics;

namespace Game.Events.Bingo;

/// <summary>Draws the strokes between completed cells. A new one grows from the older cell to the newer.</summary>
sealed class BingoLineLayerView : Element, IDrawn
{
    const float Thickness = 38,
        AppearSeconds = 0.5f;

    static readonly Sprite Stroke = KitArt.BarFill(Theme.Gold);

    Dictionary<BingoLineSegment, Line> _lines = [];
    IReadOnlyList<int> _completedCellIndexes = [];
    int _boardSize = 1;

    /// <summary>The strokes that are shown, whole or growing.</summary>
    public int Count => _lines.Count;

    /// <summary>Shows a state at once.</summary>
    public void Initialize(BingoLineState state, int boardSize)
    {
        _boardSize = boardSize;
        _lines.Clear();
        SetLines(state, progress: 1);
    }

    /// <summary>Grows the state's new strokes. One that is still growing goes on from where it is.</summary>
    public async Task Animate(BingoLineState state, int boardSize, CancellationToken ct)
    {
        _boardSize = boardSize;
        SetLines(state, progress: 0);
        var growing = _lines
            .Values.Where(line => line.Progress < 1)
            .Select(line => (line, Start: line.Progress))
            .ToList();
        if (growing.Count > 0)
            await Object.Scene!.Loop.Play(AppearSeconds, Step, Ease.OutQuad, ct);

        void Step(float t) =>
            growing.ForEach(entry =>
                entry.line.Progress = Math.Max(entry.line.Progress, float.Lerp(entry.Start, 1, t))
            );
    }

    public void Draw(Painter painter)
    {
        var origin = painter.At;
        var scale = Math.Min(1, 3.2f / _boardSize);
        foreach (var line in _lines.Values)
        {
            if (line.Progress <= 0)
                continue;
            var from = CenterOf(line.From);
            var way = CenterOf(line.To) - from;
            painter.At =
                Matrix3x2.CreateTranslation(new(-Thickness / 2))
                * Matrix3x2.CreateScale(scale)
                * Matrix3x2.CreateRotation(MathF.Atan2(way.Y, way.X))
                * Matrix3x2.CreateTranslation(from)
                * origin;
            painter.DrawNineSlice(Stroke, new(way.Length() * line.Progress / scale + Thickness, Thickness));
        }
        painter.At = origin;
    }

    Vector2 CenterOf(int index) =>
        new Vector2(index % _boardSize + 0.5f, index / _boardSize + 0.5f) * Size / _boardSize;

    void SetLines(BingoLineState state, float progress)
    {
        _lines = state.Segments.ToDictionary(
            segment => segment,
            segment => _lines.GetValueOrDefault(segment) ?? Create(segment)
        );
        _completedCellIndexes = state.CompletedCellIndexes;

        Line Create(BingoLineSegment segment) =>
            _completedCellIndexes.Contains(segment.FromIndex)
                ? new(segment.FromIndex, segment.ToIndex) { Progress = progress }
                : new(segment.ToIndex, segment.FromIndex) { Progress = progress };
    }

    sealed record Line(int From, int To)
    {
        public float Progress { get; set; }
    }
}
