using SDL;

namespace Engine.Desktop;

static class KeyMap
{
    /// <summary>The game's key for one of the keyboard; <see cref="Key.None"/> for those it has no use for.</summary>
    public static Key Translate(SDL_Keycode key, SDL_Keymod held)
    {
        const SDL_Keymod command = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI;
        return key switch
        {
            SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
            SDL_Keycode.SDLK_TAB => (held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? Key.BackTab : Key.Tab,
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_UP => Key.Up,
            SDL_Keycode.SDLK_DOWN => Key.Down,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            _ when (held & command) == 0 => Key.None,
            SDL_Keycode.SDLK_C => Key.Copy,
            SDL_Keycode.SDLK_V => Key.Paste,
            SDL_Keycode.SDLK_X => Key.Cut,
            SDL_Keycode.SDLK_A => Key.SelectAll,
            _ => Key.None,
        };
    }
}
