using System.Diagnostics;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Limits the frame rate where vertical sync does not.</summary>
sealed class FramePace
{
    /// <summary>The lowest limit, which also serves displays that do not report their rate.</summary>
    const float MinRate = 60;

    /// <summary>Keeps the limit above the refresh rate, so that it does not interfere with vertical sync.</summary>
    const float Headroom = 1.1f;

    /// <summary>Many steps of the start take one frame each, so waiting between them would only prolong it.</summary>
    const double UnlimitedSeconds = 1.5;

    readonly Stopwatch _watch = Stopwatch.StartNew();
    double _due;

    /// <param name="hasVerticalSync">Whether presenting a frame may wait for the display itself.</param>
    public void Wait(float refreshRate, bool hasVerticalSync)
    {
        var now = _watch.Elapsed.TotalSeconds;
        if (now < UnlimitedSeconds)
            return;
        var rate = Math.Max(MinRate, MathF.Ceiling(refreshRate)) * (hasVerticalSync ? Headroom : 1);
        // Counting from when the last frame was due makes up for oversleeping. SDL's precise delay would spin instead.
        _due = Math.Max(now, _due + 1 / rate);
        SDL_DelayNS((ulong)((_due - now) * 1e9));
    }
}
