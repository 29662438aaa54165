namespace Editor.Windows;

enum ButtonStyle
{
    Default,
    Primary,
    Success,
    Danger,

    /// <summary>Without a face until the pointer is over it.</summary>
    Flat,

    /// <summary>Sunk, like a field.</summary>
    Inlay,
}
