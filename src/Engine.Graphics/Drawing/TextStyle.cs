namespace Engine.Graphics;

/// <summary>Where a text stands in its room; the start is the reading side.</summary>
public enum Side
{
    Start,
    Centre,
    End,
}

/// <summary>The sizes the game writes in.</summary>
public enum TextKind
{
    /// <summary>An explanation.</summary>
    Body,

    /// <summary>A side remark.</summary>
    Small,

    /// <summary>A row's name, a value.</summary>
    Value,

    /// <summary>The one line that matters; buttons and plates.</summary>
    Heading,

    /// <summary>The home screen's main button; a number to be proud of.</summary>
    Title,
}

public readonly record struct TextStyle(float Size, bool IsBold, bool IsQuiet = false)
{
    public static TextStyle Of(TextKind kind) =>
        kind switch
        {
            TextKind.Small => new(30, false, true),
            TextKind.Value => new(44, true),
            TextKind.Heading => new(52, true),
            TextKind.Title => new(76, true),
            _ => new(38, false, true),
        };
}
