using System.Numerics;

namespace Engine.Graphics;

/// <summary>An on/off switch.</summary>
public sealed class Toggle(Action<bool>? changed = null) : Pressable, IDrawn
{
    static readonly Sprite On = new(theme => KitArt.Toggle(theme, true));
    static readonly Sprite Off = new(theme => KitArt.Toggle(theme, false));

    public Action<bool>? Changed { get; set; } = changed;

    public bool IsOn { get; set; }

    public void Draw(Painter painter)
    {
        if (Object.FindInParents<Canvas>()!.IsRightToLeft)
            painter.At = new Matrix3x2(-1, 0, 0, 1, Size.X, 0) * painter.At;
        painter.Draw(IsOn ? On : Off, Vector2.Zero, Size, IsUsable ? null : Color.White.Fade(0.5f));
    }

    protected override void Click()
    {
        IsOn = !IsOn;
        Changed?.Invoke(IsOn);
        base.Click();
    }

    /// <summary>The only control in a row with a label can be clicked anywhere in that row.</summary>
    protected override bool Hits(Vector2 point)
    {
        if (base.Hits(point))
            return true;
        if (Object.Parent?.Get<Row>() is not { } row)
            return false;
        var inRow = point + Corner;
        return inRow is { X: >= 0, Y: >= 0 } && inRow.X <= row.Size.X && inRow.Y <= row.Size.Y && IsOnlyControlIn(row);
    }

    bool IsOnlyControlIn(Row row)
    {
        var elements = new List<Element>();
        row.Object.Collect(elements);
        return elements.Exists(static element => element is Label)
            && !elements.Exists(element => element != this && element.CanFocus);
    }

    protected override Vector2 MeasureContent(float width) => new(132, 72);
}
