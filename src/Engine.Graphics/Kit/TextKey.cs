namespace Engine.Graphics;

/// <summary>What a label shows: the key of a translated text, or literal text. A plain string is a key.</summary>
public readonly record struct TextKey
{
    readonly string? _value;

    TextKey(string? value, bool isLiteral)
    {
        _value = value is "" ? null : value;
        IsLiteral = isLiteral;
    }

    public string Value => _value ?? "";

    public bool IsEmpty => _value == null;

    /// <summary>Whether the text is shown as it is instead of being looked up.</summary>
    public bool IsLiteral { get; }

    /// <summary>
    /// Text that is not translated, such as a number, a player's name or a debug control. If arguments are given with
    /// it, it is their format string.
    /// </summary>
    public static TextKey Literal(string? text) => new(text, true);

    public static implicit operator TextKey(string? key) => new(key, false);

    public override string ToString() => Value;
}
