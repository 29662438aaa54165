using Engine.Graphics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Renders in software.</summary>
sealed unsafe class CpuScreen(SDL_Window* window) : Screen(window)
{
    SDL_Rect[] _boxes = [];
    PaintedFrames? _frames;
    bool _hasChanged;

    public override string Name => "the processor";
    public override bool HasChanged => _hasChanged;

    public override void Resize(int width, int height)
    {
        _frames?.Dispose();
        var pixels = SDL_GetWindowSurface(Window);
        if (pixels == null)
            throw new InvalidOperationException(SDL_GetError());
        _frames = new(width, height, pixels->pixels, pixels->pitch);
        _boxes = new SDL_Rect[_frames.Painted.Length];
    }

    public override void Draw(Host host) => _frames!.Paint(host);

    public override void Present()
    {
        var count = 0;
        foreach (var box in _frames!.Painted)
            if (!box.IsEmpty)
                _boxes[count++] = new()
                {
                    x = box.Left,
                    y = box.Top,
                    w = box.Width,
                    h = box.Height,
                };
        _hasChanged = count > 0;
        if (!_hasChanged)
            return;
        fixed (SDL_Rect* boxes = _boxes)
            SDL_UpdateWindowSurfaceRects(Window, boxes, count);
    }

    public override void Dispose() => _frames?.Dispose();
}
