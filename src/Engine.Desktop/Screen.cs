using Engine.Graphics;
using SDL;

namespace Engine.Desktop;

/// <summary>Renders frames to a window.</summary>
abstract unsafe class Screen(SDL_Window* window) : IDisposable
{
    protected SDL_Window* Window => window;

    /// <summary>The renderer's name, for the log.</summary>
    public abstract string Name { get; }

    /// <summary>Whether the last frame may have looked different from the one before.</summary>
    public virtual bool HasChanged => true;

    /// <summary>Called at start-up and whenever the window's pixel size changes.</summary>
    public abstract void Resize(int width, int height);

    public abstract void Draw(Host host);

    /// <summary>Shows the drawn frame. May wait for vertical sync.</summary>
    public abstract void Present();

    public abstract void Dispose();
}
