namespace Engine.Graphics;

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
