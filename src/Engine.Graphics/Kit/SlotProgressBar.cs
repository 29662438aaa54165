using System.Numerics;

namespace Engine.Graphics;

/// <summary>A progress bar with one slot per step.</summary>
public sealed class SlotProgressBar(int capacity, Tone? tone = null) : Element, IDrawn
{
    const float Gap = 8;

    readonly Sprite _fill = KitArt.BarFill(tone ?? Theme.Gold);
    float _shown;

    public int Capacity { get; set; } = capacity;

    /// <summary>The number of filled slots. Setting it stops a running animation.</summary>
    public int Value
    {
        get;
        set
        {
            Object.Scene?.Loop.Tweens.Kill(this);
            _shown = field = Math.Clamp(value, 0, Capacity);
        }
    }

    /// <summary>Fills or empties the slots one by one, replacing any running animation.</summary>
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
        var isMirrored = Object.FindInParents<Canvas>()!.IsRightToLeft;
        var at = painter.At;
        for (var i = 0; i < Capacity; i++)
        {
            painter.At = Matrix3x2.CreateTranslation((isMirrored ? Capacity - 1 - i : i) * (slot.X + Gap), 0) * at;
            ProgressBar.Draw(painter, _fill, slot, Math.Clamp(_shown - i, 0, 1), isMirrored);
        }
    }

    protected override Vector2 MeasureContent(float width) => new(width, ProgressBar.Height);
}
