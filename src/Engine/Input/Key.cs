namespace Engine;

/// <summary>A key, named by its meaning in the player's layout, or an editing command.</summary>
public enum Key
{
    None,
    Escape,
    Enter,
    Space,
    Tab,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Insert,
    Backspace,
    Delete,

    // Commands, which only Input.Pressed reports: Shift+Tab, and Control with C, V, X and A.
    BackTab,
    Copy,
    Paste,
    Cut,
    SelectAll,

    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,

    // The digits of both the main keyboard and the keypad.
    D0,
    D1,
    D2,
    D3,
    D4,
    D5,
    D6,
    D7,
    D8,
    D9,

    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,

    Plus,
    Minus,
    Multiply,
    Equal,
    Comma,
    Period,
    Slash,
    Backslash,
    Semicolon,
    Apostrophe,
    Grave,
    LeftBracket,
    RightBracket,
    CapsLock,
    NumLock,
    ScrollLock,
    PrintScreen,
    Pause,
    Menu,

    Shift,
    Control,
    Alt,
}

/// <summary>A key going down or up.</summary>
/// <param name="IsRepeat">Whether the system repeats a key that is being held.</param>
public readonly record struct KeyEvent(
    Key Key,
    KeyModifiers Modifiers = KeyModifiers.None,
    bool IsDown = true,
    bool IsRepeat = false
)
{
    /// <summary>The editing command that this key combination stands for, or else the key itself.</summary>
    public Key Command =>
        (Key, Modifiers) switch
        {
            (Key.Tab, KeyModifiers.Shift) => Key.BackTab,
            (Key.C, KeyModifiers.Control) => Key.Copy,
            (Key.V, KeyModifiers.Control) => Key.Paste,
            (Key.X, KeyModifiers.Control) => Key.Cut,
            (Key.A, KeyModifiers.Control) => Key.SelectAll,
            _ => Key,
        };
}
