using Engine.Graphics;
using SDL;

namespace Engine.Desktop;

/// <summary>What a window shows its pictures with.</summary>
abstract unsafe class Screen(SDL_Window* window) : IDisposable
{
    protected SDL_Window* Window => window;

    /// <summary>For the log: which way the pictures go.</summary>
    public abstract string Name { get; }

    /// <summary>At the start, and whenever the window has another size in pixels.</summary>
    public abstract void Resize(int width, int height);

    public abstract void Draw(Host host);

    /// <summary>Lets the player see what was drawn; may wait for the display.</summary>
    public abstract void Present();

    public abstract void Dispose();
}
