namespace Editor.Windows;

/// <summary>The editor's button: an icon, a caption, or both.</summary>
class ToolButton : Pressable, IDrawn
{
    readonly Picture _icon = new() { Tint = ToolArt.Text };

    public ToolButton(string text, Action? clicked = null, ButtonStyle style = ButtonStyle.Default)
    {
        Clicked = clicked;
        Style = style;
        Content.Add(_icon);
        Content.Add(Caption);
        Add(Content);
        Icon = null;
        Text = text;
    }

    /// <summary>Creates a square button. The hint says what it does when the pointer rests on it.</summary>
    public ToolButton(Sprite icon, string hint, Action? clicked = null, ButtonStyle style = ButtonStyle.Default)
        : this("", clicked, style)
    {
        Icon = icon;
        Hint = hint;
    }

    public Row Content { get; } = new() { Gap = ToolArt.Gap, Pack = Align.Center };
    public Label Caption { get; } = ToolText.Of("");
    public ButtonStyle Style { get; set; }
    public string? Hint { get; set; }

    /// <summary>Whether the button shows the current choice.</summary>
    public bool IsChosen { get; set; }

    /// <summary>Whether a line in the color of the selection underlines the button.</summary>
    public bool IsMarked { get; set; }

    /// <summary>Whether the keyboard passes over the button.</summary>
    public bool IsPointerOnly { get; set; }

    public override bool CanFocus => !IsPointerOnly;

    /// <summary>Called for a press of the right or middle button.</summary>
    public Action? SecondaryPressed { get; set; }

    public string Text
    {
        get => Caption.Key;
        set
        {
            Caption.SetLiteral(value);
            Caption.MaxLines = 1;
            Caption.SetVisible(value != "");
            Content.Padding = new(value == "" ? 0 : 10, 0);
        }
    }

    public Sprite? Icon
    {
        get => _icon.Sprite;
        set => SetPicture(value, 18, ToolArt.Text);
    }

    protected bool IsHovered => Object.FindInParents<ToolRoot>()?.Hovered == this;

    /// <summary>Shows a picture of any size and color in place of the icon.</summary>
    public void SetPicture(Sprite? sprite, float size, Color? tint = null)
    {
        _icon.Sprite = sprite;
        _icon.Tint = tint ?? Color.White;
        _icon.FixedSize = new(size);
        _icon.SetVisible(sprite != null);
    }

    public void SetEnabled(bool isEnabled)
    {
        IsInteractable = isEnabled;
        Alpha = isEnabled ? 1 : 0.4f;
    }

    public override bool AcceptsButton(MouseButton button) => button == MouseButton.Left || SecondaryPressed != null;

    public override void OnPointer(in PointerEvent e, bool inside)
    {
        if (e.Button == MouseButton.Left)
            base.OnPointer(e, inside);
        else if (e.Kind == PointerKind.Down)
            SecondaryPressed?.Invoke();
    }

    public virtual void Draw(Painter painter)
    {
        var color = (IsChosen ? ButtonStyle.Primary : Style) switch
        {
            ButtonStyle.Primary => ToolArt.Chosen,
            ButtonStyle.Success => ToolArt.Good,
            ButtonStyle.Danger => ToolArt.Danger,
            ButtonStyle.Inlay => ToolArt.Field,
            ButtonStyle.Flat => Color.Clear,
            _ => ToolArt.Control,
        };
        if (color.A > 0)
            painter.DrawNineSlice(ToolArt.Face, Size, color);
        if (IsHovered && IsInteractable)
            painter.DrawNineSlice(ToolArt.Face, Size, Color.White.Fade(0.1f));
        if (IsMarked)
            painter.Fill(new(4, Size.Y + 2), new(Size.X - 8, 3), ToolArt.Mark);
    }

    // The kit pads small buttons for fingers, which would make neighbors overlap here.
    protected override bool Hits(Vector2 point) =>
        point is { X: >= 0, Y: >= 0 } && point.X <= Size.X && point.Y <= Size.Y;

    protected override Vector2 MeasureContent(float width) =>
        Vector2.Max(Content.Measure(width), new(ToolArt.ControlHeight));
}

/// <summary>A check box with a caption.</summary>
class ToolToggle : ToolButton
{
    const float BoxSize = 16;

    readonly Action<bool>? _changed;

    public ToolToggle(string text, bool value, Action<bool>? changed)
        : base(text, style: ButtonStyle.Flat)
    {
        _changed = changed;
        Value = value;
        Content.Pack = Align.Start;
        Content.Padding = new(BoxSize + 12, 0, 6, 0);
    }

    /// <summary>Setting it does not call the handler.</summary>
    public bool Value { get; set; }

    protected virtual Sprite Tick => Icons.Check;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Move(new(4, (Size.Y - BoxSize) / 2));
        painter.DrawNineSlice(Value ? ToolArt.Face : ToolArt.Inlay, new(BoxSize), Value ? ToolArt.Chosen : null);
        if (Value)
            painter.Draw(Tick, Vector2.Zero, new(BoxSize));
    }

    protected override void Click()
    {
        Value = !Value;
        _changed?.Invoke(Value);
    }
}

/// <summary>A toggle that excludes the other radio buttons of its parent.</summary>
sealed class RadioButton(string text, bool value, Action<bool>? changed) : ToolToggle(text, value, changed)
{
    protected override Sprite Tick => Icons.Dot;

    protected override void Click()
    {
        if (Value)
            return;
        foreach (var other in Object.Parent!.Get<Element>()!.Elements.OfType<RadioButton>().ToList())
            if (other.Value)
                other.Flip();
        Flip();
    }

    void Flip() => base.Click();
}
