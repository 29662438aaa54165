using System.Numerics;

namespace Engine.Graphics;

/// <summary>Shows a balance: an icon, an animated number and an optional plus button.</summary>
public sealed class Counter : Element, IDrawn, IGround
{
    const float Height = 68;

    /// <summary>How far the icon and the plus button extend beyond the pill.</summary>
    const float IconOverhang = 38,
        PlusOverhang = 14;

    static readonly Sprite Pill = new(KitArt.Counter);

    readonly NumberLabel _number;
    readonly bool _hasMore;

    public Counter(Sprite icon, Action? more = null)
    {
        Add(new Picture(icon, 96) { Place = new(new(0, 0.5f), new(0, 0.5f), new(0, 0.5f), new(0, 2), new(96, 96)) });
        Add(
            _number = new NumberLabel
            {
                Place = Place.Fill(IconOverhang + 58, 0, more == null ? 24 : PlusOverhang + 52, 0),
            }
        );
        if (more != null)
            Add(new SquareButton(Sign.Plus, more, Theme.Go, 64) { Place = Place.At(1, 0.5f, 64, 64) });
        _hasMore = more != null;
    }

    public long Value
    {
        get => _number.Value;
        set => _number.Value = value;
    }

    /// <summary>Counts the displayed number to a new value.</summary>
    public Task RunTo(long value, CancellationToken ct = default) => _number.RunTo(value, ct: ct);

    public Ink InkOn(Theme theme, bool isQuiet) => theme.InkOnSheet(isQuiet);

    public void Draw(Painter painter)
    {
        var plus = _hasMore ? PlusOverhang : 0;
        painter.At =
            Matrix3x2.CreateTranslation(Object.FindInParents<Canvas>()!.IsRightToLeft ? plus : IconOverhang, 0)
            * painter.At;
        painter.DrawNineSlice(Pill, Size - new Vector2(IconOverhang + plus, 0));
    }

    protected override Vector2 MeasureContent(float width) =>
        new(IconOverhang + (_hasMore ? 262 + PlusOverhang : 200), Height);
}
