using System.Diagnostics;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Keeps frames apart where the screen does not do it itself.</summary>
sealed class FramePace
{
    const float Fastest = 120;

    /// <summary>Above the screen's own rate, so that the two do not get in each other's way.</summary>
    const float Room = 1.1f;

    long _last;

    public void Wait(float refreshRate)
    {
        var rate = Math.Min(refreshRate > 0 ? refreshRate : 60, Fastest) * Room;
        var left = 1 / rate - Stopwatch.GetElapsedTime(_last).TotalSeconds;
        if (left > 0)
            SDL_DelayPrecise((ulong)(left * 1e9));
        _last = Stopwatch.GetTimestamp();
    }
}
