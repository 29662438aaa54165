using System.Numerics;

namespace Engine.Graphics;

/// <summary>A few steps to do, of which some are done: one slot each.</summary>
public sealed class SlotProgressBar(int capacity, Tone? tone = null) : Element, IDrawn
{
    const float Gap = 8;

    readonly Sprite _fill = KitArt.BarFill(tone ?? Theme.Gold);
    float _shown;

    public int Capacity { get; set; } = capacity;

    /// <summary>Slots that are full. Setting it ends a movement.</summary>
    public int Value
    {
        get;
        set
        {
            Object.Scene?.Loop.Tweens.Kill(this);
            _shown = field = Math.Clamp(value, 0, Capacity);
        }
    }

    /// <summary>Fills or empties one slot after the other. The newest wish wins.</summary>
    public Task RunTo(int value, float seconds = 0.5f, CancellationToken ct = default)
    {
        var from = _shown;
        Value = value;
        var to = _shown;
        return Object.Scene!.Loop.Play(seconds, t => _shown = from + (to - from) * t, Ease.Linear, ct, this);
    }

    public void Draw(Painter painter)
    {
        var slot = Size with { X = (Size.X + Gap) / Capacity - Gap };
        var isMirrored = Object.Above<Canvas>()!.IsRightToLeft;
        var at = painter.At;
        for (var i = 0; i < Capacity; i++)
        {
            painter.At = Matrix3x2.CreateTranslation((isMirrored ? Capacity - 1 - i : i) * (slot.X + Gap), 0) * at;
            ProgressBar.Draw(painter, _fill, slot, Math.Clamp(_shown - i, 0, 1), isMirrored);
        }
    }

    protected override Vector2 MeasureContent(float width) => new(width, ProgressBar.Height);
}
