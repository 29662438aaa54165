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

    /// <summary>
    /// Many steps of the start take one frame each, so waiting between them would only prolong it. A slow
    /// computer needs longer than <see cref="StartSeconds"/>, and a start that waits for its saved game more frames.
    /// </summary>
    const int StartFrames = 100;
    const double StartSeconds = 1.5;

    /// <summary>The limit while nothing changes and the player has not touched the game for a while.</summary>
    const float RestingRate = 30;

    /// <summary>Long enough for what the player has started to be over.</summary>
    const double SecondsBeforeRest = 10;

    readonly Stopwatch _watch = Stopwatch.StartNew();
    long _frames;
    double _due,
        _touched;

    /// <summary>Called for each event of the window.</summary>
    public void Touch() => _touched = _watch.Elapsed.TotalSeconds;

    /// <param name="hasVerticalSync">Whether presenting a frame may wait for the display itself.</param>
    /// <param name="mayRest">Whether few frames are enough unless the player touches the game.</param>
    public void Wait(float refreshRate, bool hasVerticalSync, bool mayRest)
    {
        var now = _watch.Elapsed.TotalSeconds;
        if (_frames++ < StartFrames || now < StartSeconds)
            return;
        var isResting = mayRest && now > _touched + SecondsBeforeRest;
        var rate = isResting ? RestingRate : Math.Max(MinRate, MathF.Ceiling(refreshRate));
        if (hasVerticalSync)
            rate *= Headroom;
        // Counting from when the last frame was due makes up for oversleeping. SDL's precise delay would spin instead.
        _due = Math.Max(now, _due + 1 / rate);
        SDL_DelayNS((ulong)((_due - now) * 1e9));
    }
}
