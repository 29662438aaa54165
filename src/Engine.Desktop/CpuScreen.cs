using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Draws on the processor: a frame is recorded once and painted in bands side by side.</summary>
sealed unsafe class CpuScreen(SDL_Window* window) : Screen(window)
{
    const int BandCount = 8;

    readonly SKPictureRecorder _recorder = new();
    readonly SKSurface?[] _bands = new SKSurface?[BandCount];
    int _width, _height;

    public override string Name => "the processor";

    public override void Resize(int width, int height)
    {
        Release();
        (_width, _height) = (width, height);
        var pixels = SDL_GetWindowSurface(Window);
        if (pixels == null) throw new InvalidOperationException(SDL_GetError());
        for (var i = 0; i < BandCount; i++)
        {
            var info = new SKImageInfo(width, Top(i + 1) - Top(i), SKColorType.Bgra8888, SKAlphaType.Premul);
            if (info.Height > 0) _bands[i] = SKSurface.Create(info, pixels->pixels + Top(i) * pixels->pitch, pixels->pitch);
        }
    }

    public override void Draw(Action<SKCanvas> draw)
    {
        draw(_recorder.BeginRecording(new SKRect(0, 0, _width, _height)));
        using var picture = _recorder.EndRecording();
        Parallel.For(0, BandCount, i =>
        {
            if (_bands[i]?.Canvas is not { } canvas) return;
            canvas.Save();
            canvas.Translate(0, -Top(i));
            canvas.DrawPicture(picture);
            canvas.Restore();
        });
    }

    public override void Present() => SDL_UpdateWindowSurface(Window);

    public override void Dispose()
    {
        Release();
        _recorder.Dispose();
    }

    int Top(int band) => _height * band / BandCount;

    void Release()
    {
        foreach (var band in _bands) band?.Dispose();
        Array.Clear(_bands);
    }
}
