namespace Engine.Graphics;

/// <summary>Horizontal text alignment. <see cref="Start"/> follows the reading direction.</summary>
public enum Side
{
    Start,
    Centre,
    End,
}

/// <summary>The standard text sizes.</summary>
public enum TextKind
{
    /// <summary>An explanation.</summary>
    Body,

    /// <summary>A side remark.</summary>
    Small,

    /// <summary>A row label or a value.</summary>
    Value,

    /// <summary>A heading, or the caption of a button.</summary>
    Heading,

    /// <summary>The home screen's main button, or a prominent number.</summary>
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
