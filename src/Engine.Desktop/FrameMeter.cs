using System.Diagnostics;

namespace Engine.Desktop;

/// <summary>Measures frame times in milliseconds, and the bytes allocated on the main thread.</summary>
public sealed class FrameMeter(int frames)
{
    const int WarmUp = 200;

    readonly double[] _work = new double[frames];
    readonly double[] _whole = new double[frames];
    readonly long[] _drawBytes = new long[frames];
    int _frame = -WarmUp;
    bool _isStarted;
    long _began,
        _drawBegan,
        _drawn;
    TimeSpan _processorBegan,
        _processorEnded;

    /// <summary>Returns a percentile (0 to 1) of the frame time, excluding presentation.</summary>
    public double Work(double share) => At(_work, share);

    /// <summary>The uncapped frame rate.</summary>
    public double Rate => 1000 / At(_whole, 0.5);

    /// <summary>The processor time per frame across all threads. Barely affected by system load.</summary>
    public double Processor => (_processorEnded - _processorBegan).TotalMilliseconds / frames;

    public long DrawBytes => (long)At(Array.ConvertAll(_drawBytes, b => (double)b), 0.5);

    /// <summary>Starts the warm-up frames, which the measured frames follow.</summary>
    public void Start() => _isStarted = true;

    internal void BeginFrame()
    {
        if (_frame == 0)
            _processorBegan = Environment.CpuUsage.TotalTime;
        _began = Stopwatch.GetTimestamp();
    }

    internal void BeginDrawing() => _drawBegan = GC.GetAllocatedBytesForCurrentThread();

    internal void EndDrawing()
    {
        _drawn = GC.GetAllocatedBytesForCurrentThread() - _drawBegan;
        if (_frame >= 0)
            _work[_frame] = Stopwatch.GetElapsedTime(_began).TotalMilliseconds;
    }

    /// <summary>Returns <c>true</c> once all frames have been measured.</summary>
    internal bool EndFrame()
    {
        if (_frame >= 0)
        {
            _whole[_frame] = Stopwatch.GetElapsedTime(_began).TotalMilliseconds;
            _drawBytes[_frame] = _drawn;
        }
        if (_isStarted)
            _frame++;
        if (_frame < frames)
            return false;
        _processorEnded = Environment.CpuUsage.TotalTime;
        return true;
    }

    static double At(double[] values, double share) => values.Order().ElementAt((int)((values.Length - 1) * share));
}
