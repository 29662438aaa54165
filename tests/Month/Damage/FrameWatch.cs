namespace Month;

/// <summary>Complains of frames that keep the player waiting. It counts processor time, which other programs do not add to.</summary>
sealed class FrameWatch(Inspector inspector) : ITick
{
    static readonly TimeSpan Limit = TimeSpan.FromSeconds(1);

    TimeSpan? _last;

    int ITick.TickOrder => int.MinValue;

    public void Tick(float dt)
    {
        var now = Environment.CpuUsage.TotalTime;
        var taken = now - (_last ?? now);
        if (taken > Limit)
            inspector.Complain("slow frame", $"A frame took {taken.TotalSeconds:0.0} s of processor time");
        _last = now;
    }
}
