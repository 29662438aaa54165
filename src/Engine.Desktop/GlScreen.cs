using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Draws with OpenGL 3.3.</summary>
sealed unsafe class GlScreen : Screen
{
    const uint Rgba8 = 0x8058;

    readonly SDL_GLContextState* _gl;
    readonly GRContext _context;
    GRBackendRenderTarget? _target;
    SKSurface? _surface;

    public GlScreen(SDL_Window* window) : base(window)
    {
        _gl = SDL_GL_CreateContext(window);
        if (_gl == null) throw new InvalidOperationException(SDL_GetError());
        // With EGL's functions in sight Skia takes a road that ends in a crash.
        using var functions = GRGlInterface.Create(static name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        _context = (functions == null ? null : GRContext.CreateGl(functions)) ?? throw new InvalidOperationException("OpenGL is too old");
        SDL_GL_SetSwapInterval(1);
    }

    public override string Name => "OpenGL";

    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
    }

    public override void Resize(int width, int height)
    {
        Release();
        _target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        _surface = SKSurface.Create(_context, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    public override void Draw(Action<SKCanvas> draw)
    {
        draw(_surface!.Canvas);
        _context.Flush();
    }

    public override void Present() => SDL_GL_SwapWindow(Window);

    public override void Dispose()
    {
        Release();
        _context.Dispose();
        SDL_GL_DestroyContext(_gl);
    }

    void Release()
    {
        _surface?.Dispose();
        _target?.Dispose();
    }
}
