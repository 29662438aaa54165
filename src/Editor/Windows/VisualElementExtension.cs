namespace Editor.Windows;

/// <summary>
/// Builds tool windows row by row. Each method appends a control and returns it. A handler is called for the
/// designer's changes only, never for values that the code sets.
/// </summary>
static class VisualElementExtension
{
    const float LabelWidth = 104;

    public static void SetVisible(this Element element, bool isVisible) => element.Object.IsActiveSelf = isVisible;

    public static bool IsVisible(this Element element) => element.Object.IsActiveSelf;

    public static T Append<T>(this Element parent, T child)
        where T : Element
    {
        parent.Add(child);
        return child;
    }

    public static Row AddRow(this Element parent) => parent.Append(new Row { Gap = ToolArt.Gap });

    public static Column AddColumn(this Element parent) =>
        parent.Append(new Column { Gap = ToolArt.Gap, Align = Align.Stretch });

    /// <summary>Appends an element that takes the free space of a row or column.</summary>
    public static Element AddSpacer(this Element parent) => parent.Append(new Element { Grow = 1 });

    public static Separator AddSeparator(this Element parent) => parent.Append(new Separator(parent is Row));

    public static Label AddLabel(this Element parent, string text) => parent.Append(ToolText.Of(text));

    public static Picture AddImage(this Element parent, Sprite sprite, float width = ToolArt.RowHeight) =>
        parent.Append(new Picture(sprite, width));

    public static ToolButton AddButton(
        this Element parent,
        string text,
        Action clicked,
        ButtonStyle style = ButtonStyle.Default
    ) =>
        parent.Append(
            new ToolButton(text, clicked, style)
            {
                IsDefault = style == ButtonStyle.Primary && parent is WindowFooter { HasDefault: true },
            }
        );

    public static ToolButton AddButton(
        this Element parent,
        Sprite icon,
        string hint,
        Action clicked,
        ButtonStyle style = ButtonStyle.Default
    ) => parent.Append(new ToolButton(icon, hint, clicked, style));

    public static ToolToggle AddToggle(this Element parent, string label, bool value, Action<bool>? changed = null) =>
        parent.Append(new ToolToggle(label, value, changed));

    public static RadioButton AddRadio(this Element parent, string label, bool value, Action<bool>? changed = null) =>
        parent.Append(new RadioButton(label, value, changed));

    public static TextField AddText(this Element parent, string label, string value, Action<string>? changed = null)
    {
        var field = new TextField(maxLength: 1000, look: ToolArt.FieldLook) { Value = value, Changed = changed };
        field.Submitted = field.PressDefault;
        return parent.AddField(label, field);
    }

    /// <summary>Lets the designer type into a field at once, in place of what it holds.</summary>
    public static void FocusText(this TextField field)
    {
        field.Object.FindInParents<Canvas>()?.Focus(field);
        field.OnKey(Key.SelectAll);
    }

    /// <summary>Presses the default button of the window that a control belongs to.</summary>
    public static void PressDefault(this Element control)
    {
        var buttons = new List<ToolButton>();
        control.Object.FindInParents<Sheet>()?.Object.Collect(buttons);
        buttons.Find(static button => button.IsDefault)?.Press();
    }

    public static NumberField<T> AddNumber<T>(this Element parent, string label, T value, Action<T>? changed = null)
        where T : struct, INumber<T>, IMinMaxValue<T> => parent.AddField(label, new NumberField<T>(value, changed));

    public static VectorField<float> AddVector(
        this Element parent,
        string label,
        Vector2 value,
        Action<Vector2>? changed = null
    ) => parent.AddField(label, new VectorField<float>("XY", [value.X, value.Y], v => changed?.Invoke(new(v))));

    public static VectorField<int> AddVector(
        this Element parent,
        string label,
        Vector2Int value,
        Action<Vector2Int>? changed = null
    ) => parent.AddField(label, new VectorField<int>("XY", [value.X, value.Y], v => changed?.Invoke(new(v[0], v[1]))));

    public static VectorField<float> AddVector(
        this Element parent,
        string label,
        Vector3 value,
        Action<Vector3>? changed = null
    ) =>
        parent.AddField(
            label,
            new VectorField<float>("XYZ", [value.X, value.Y, value.Z], v => changed?.Invoke(new(v)))
        );

    /// <param name="names">The letters of the components; "XYWH" for a rectangle.</param>
    public static VectorField<float> AddVector(
        this Element parent,
        string label,
        Vector4 value,
        Action<Vector4>? changed = null,
        string names = "XYZW"
    ) =>
        parent.AddField(
            label,
            new VectorField<float>(names, [value.X, value.Y, value.Z, value.W], v => changed?.Invoke(new(v)))
        );

    public static ToolSlider AddSlider(
        this Element parent,
        string label,
        float value,
        float min,
        float max,
        Action<float>? changed
    ) => parent.AddField(label, new ToolSlider(value, min, max, isWhole: false, changed));

    public static ToolSlider AddSlider(
        this Element parent,
        string label,
        int value,
        int min,
        int max,
        Action<int>? changed
    ) => parent.AddField(label, new ToolSlider(value, min, max, isWhole: true, picked => changed?.Invoke((int)picked)));

    /// <summary>Appends a dropdown whose choices are set later.</summary>
    public static Dropdown AddDropdown(this Element parent, string label, Action<int, string>? changed = null) =>
        parent.AddField(label, new Dropdown(changed));

    /// <summary>Appends a dropdown that starts at <paramref name="current"/>, or else at the first option.</summary>
    public static Dropdown AddDropdown(
        this Element parent,
        string label,
        string? current,
        IList<string> options,
        Action<int, string>? changed
    )
    {
        var dropdown = parent.AddDropdown(label, changed);
        dropdown.SetChoices(options, Math.Max(0, options.IndexOf(current!)));
        return dropdown;
    }

    public static Dropdown AddEnum<T>(this Element parent, string label, T value, Action<T>? changed = null)
        where T : struct, Enum =>
        parent.AddDropdown(label, Enum.GetName(value), Enum.GetNames<T>(), (_, name) =>
            changed?.Invoke(Enum.Parse<T>(name))
        );

    /// <summary>Appends a control, in a row behind its label if it has one.</summary>
    public static T AddField<T>(this Element parent, string label, T control)
        where T : Element
    {
        if (label == "")
            return parent.Append(control);
        var row = parent.AddRow();
        row.Append(new Row { ToolText.Quiet(label) }).Place = Place.At(0, 0.5f, parent is Row ? 0 : LabelWidth);
        control.Grow = parent is Row ? 0 : 1;
        return row.Append(control);
    }

    /// <summary>Returns the row that holds a labeled control.</summary>
    public static Element FieldRow(this Element control) => control.Object.Parent!.Get<Element>()!;
}
