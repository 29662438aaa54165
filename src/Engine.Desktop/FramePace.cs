using System.Diagnostics;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Limits the frame rate where vertical sync does not.</summary>
sealed class FramePace
{
    const float MaxRate = 120;

    /// <summary>Keeps the limit above the refresh rate, so that it does not interfere with vertical sync.</summary>
    const float Headroom = 1.1f;

    long _last;

    public void Wait(float refreshRate)
    {
        var rate = Math.Min(refreshRate > 0 ? refreshRate : 60, MaxRate) * Headroom;
        var left = 1 / rate - Stopwatch.GetElapsedTime(_last).TotalSeconds;
        if (left > 0)
            SDL_DelayPrecise((ulong)(left * 1e9));
        _last = Stopwatch.GetTimestamp();
    }
}
