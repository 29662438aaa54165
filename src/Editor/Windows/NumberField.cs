using System.Globalization;

namespace Editor.Windows;

/// <summary>A text field for a number. Text that is no number is ignored and replaced when the field is left.</summary>
sealed class NumberField<T> : Element
    where T : struct, INumber<T>, IMinMaxValue<T>
{
    const int MaxLength = 1000;

    T _value;

    public NumberField(T value, Action<T>? changed = null)
    {
        Changed = changed;
        Field = new(maxLength: MaxLength, look: ToolArt.FieldLook)
        {
            Changed = Parse,
            Left = Commit,
            Submitted = () =>
            {
                Commit();
                this.PressDefault();
            },
        };
        Add(Field);
        Value = value;
    }

    public TextField Field { get; }
    public Action<T>? Changed { get; }

    /// <summary>Called when the designer leaves the field or presses Enter.</summary>
    public Action<T>? Committed { get; set; }

    /// <summary>The limits to which typed values are clamped.</summary>
    public (T Min, T Max) Range { get; set; } = (T.MinValue, T.MaxValue);

    /// <summary>Setting it does not call the handler.</summary>
    public T Value
    {
        get => _value;
        set
        {
            _value = value;
            Field.Value = value.ToString(null, CultureInfo.InvariantCulture);
        }
    }

    /// <summary>The value within the limits, which one that the code has set may be outside of.</summary>
    public T ClampedValue => T.Min(Range.Max, T.Max(Range.Min, _value));

    protected override Vector2 MeasureContent(float width) => new(64, ToolArt.ControlHeight);

    void Commit()
    {
        Value = _value;
        Committed?.Invoke(_value);
    }

    void Parse(string text)
    {
        if (!T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var typed) || !T.IsFinite(typed))
            return;
        _value = T.Min(Range.Max, T.Max(Range.Min, typed));
        Changed?.Invoke(_value);
    }
}
