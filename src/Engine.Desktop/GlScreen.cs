using System.Runtime.InteropServices;
using Engine.Graphics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Renders with OpenGL 3.3. Software drivers are rejected, because they take twice the processor time of
/// <see cref="CpuScreen"/>.
/// </summary>
sealed unsafe class GlScreen : Screen
{
    const uint Rgba8 = 0x8058,
        Renderer = 0x1F01,
        ShadingLanguageVersion = 0x8B8C,
        DedicatedKilobytes = 0x9047;

    static readonly string[] SoftwareDrivers =
    [
        "llvmpipe",
        "softpipe",
        "SwiftShader",
        "Software",
        "GDI Generic",
        "Microsoft Basic Render",
    ];

    /// <summary>Device nodes of graphics cards on Linux. If none exists, no driver is loaded.</summary>
    static readonly string[] Cards = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    readonly SDL_GLContextState* _gl;
    readonly GRContext _context;
    GRBackendRenderTarget? _target;
    SKSurface? _surface;

    /// <param name="isForced">Accepts software drivers too.</param>
    public GlScreen(SDL_Window* window, bool isForced)
        : base(window)
    {
        _gl = SDL_GL_CreateContext(window);
        if (_gl == null)
            throw new InvalidOperationException(SDL_GetError());
        var driver = GetText(Renderer);
        if (!isForced && Array.Exists(SoftwareDrivers, driver.Contains))
            throw Refuse($"'{driver}' is a software driver");
        // Skia crashes if it can resolve the EGL functions.
        using var functions = GRGlInterface.Create(static name =>
            name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name)
        );
        _context = (functions == null ? null : GRContext.CreateGl(functions)) ?? throw Refuse("OpenGL is too old");
        SDL_GL_SetSwapInterval(1);

        InvalidOperationException Refuse(string reason)
        {
            SDL_GL_DestroyContext(_gl);
            return new(reason);
        }
    }

    public override string Name => "OpenGL";
    public int MaxTextureSize => _context.MaxTextureSize;

    /// <inheritdoc cref="DisplayInfo.GraphicsMemory"/>
    public int Memory
    {
        get
        {
            var kilobytes = 0;
            if (SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info"u8))
                ((delegate* unmanaged<uint, int*, void>)SDL_GL_GetProcAddress("glGetIntegerv"u8))(
                    DedicatedKilobytes,
                    &kilobytes
                );
            return kilobytes / 1024;
        }
    }

    /// <inheritdoc cref="DisplayInfo.ShaderLevel"/>
    public int ShaderLevel =>
        Version.TryParse(GetText(ShadingLanguageVersion).Split(' ')[0], out var version)
            ? version.Major * 10 + version.Minor / 10
            : 0;

    public static void Prepare(bool isForced)
    {
        if (!isForced && OperatingSystem.IsLinux() && !Array.Exists(Cards, Path.Exists))
            throw new InvalidOperationException("there is no graphics card");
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

    public override void Draw(Host host)
    {
        host.Draw(_surface!.Canvas, new(_target!.Width, _target.Height));
        _context.Flush();
    }

    public override void Present() => SDL_GL_SwapWindow(Window);

    public override void Dispose()
    {
        Release();
        _context.Dispose();
        SDL_GL_DestroyContext(_gl);
    }

    static string GetText(uint name)
    {
        var find = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString"u8);
        return find == null ? "" : Marshal.PtrToStringUTF8((nint)find(name)) ?? "";
    }

    void Release()
    {
        _surface?.Dispose();
        _target?.Dispose();
    }
}
