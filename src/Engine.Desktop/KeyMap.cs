using SDL;
using static SDL.SDL_Keycode;
using static SDL.SDL_Keymod;

namespace Engine.Desktop;

/// <summary>Translates SDL's keys, modifiers and mouse buttons to the engine's.</summary>
static class KeyMap
{
    /// <summary>Returns <see cref="Key.None"/> for media keys and for characters that arrive as text only.</summary>
    public static Key Translate(SDL_Keycode key) =>
        key switch
        {
            >= SDLK_A and <= SDLK_Z => Key.A + (int)(key - SDLK_A),
            >= SDLK_0 and <= SDLK_9 => Key.D0 + (int)(key - SDLK_0),
            >= SDLK_KP_1 and <= SDLK_KP_9 => Key.D1 + (int)(key - SDLK_KP_1),
            SDLK_KP_0 => Key.D0,
            >= SDLK_F1 and <= SDLK_F12 => Key.F1 + (int)(key - SDLK_F1),
            SDLK_ESCAPE or SDLK_AC_BACK => Key.Escape,
            SDLK_RETURN or SDLK_KP_ENTER => Key.Enter,
            SDLK_SPACE => Key.Space,
            SDLK_TAB => Key.Tab,
            SDLK_LEFT => Key.Left,
            SDLK_RIGHT => Key.Right,
            SDLK_UP => Key.Up,
            SDLK_DOWN => Key.Down,
            SDLK_HOME => Key.Home,
            SDLK_END => Key.End,
            SDLK_PAGEUP => Key.PageUp,
            SDLK_PAGEDOWN => Key.PageDown,
            SDLK_INSERT => Key.Insert,
            SDLK_BACKSPACE => Key.Backspace,
            SDLK_DELETE => Key.Delete,
            SDLK_PLUS or SDLK_KP_PLUS => Key.Plus,
            SDLK_MINUS or SDLK_KP_MINUS => Key.Minus,
            SDLK_ASTERISK or SDLK_KP_MULTIPLY => Key.Multiply,
            SDLK_EQUALS or SDLK_KP_EQUALS => Key.Equal,
            SDLK_COMMA or SDLK_KP_COMMA => Key.Comma,
            SDLK_PERIOD or SDLK_KP_PERIOD => Key.Period,
            SDLK_SLASH or SDLK_KP_DIVIDE => Key.Slash,
            SDLK_BACKSLASH => Key.Backslash,
            SDLK_SEMICOLON => Key.Semicolon,
            SDLK_APOSTROPHE => Key.Apostrophe,
            SDLK_GRAVE => Key.Grave,
            SDLK_LEFTBRACKET => Key.LeftBracket,
            SDLK_RIGHTBRACKET => Key.RightBracket,
            SDLK_CAPSLOCK => Key.CapsLock,
            SDLK_NUMLOCKCLEAR => Key.NumLock,
            SDLK_SCROLLLOCK => Key.ScrollLock,
            SDLK_PRINTSCREEN => Key.PrintScreen,
            SDLK_PAUSE => Key.Pause,
            SDLK_APPLICATION => Key.Menu,
            SDLK_LSHIFT or SDLK_RSHIFT => Key.Shift,
            SDLK_LCTRL or SDLK_RCTRL or SDLK_LGUI or SDLK_RGUI => Key.Control,
            SDLK_LALT or SDLK_RALT => Key.Alt,
            _ => Key.None,
        };

    public static KeyModifiers Translate(SDL_Keymod held) =>
        ((held & SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
        | ((held & (SDL_KMOD_CTRL | SDL_KMOD_GUI)) != 0 ? KeyModifiers.Control : 0)
        | ((held & SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0);

    public static MouseButton? Translate(SDLButton button) =>
        button switch
        {
            SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
            SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
            SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
            _ => null,
        };
}
