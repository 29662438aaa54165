namespace Kernel.View;

/// <summary>Shakes an object at intervals of real time while enabled.</summary>
public sealed class ShakeEffect(SceneObject target, Random random) : Component
{
    double _next;
    Routine? _shake;

    /// <summary>Seconds between two shakes.</summary>
    public float Interval { get; init; } = 3;
    public Vector2 Strength { get; init; } = new(0.03f);
    public float Duration { get; init; } = 0.4f;

    /// <summary>Oscillations per second.</summary>
    public float Vibrato { get; init; } = 15;

    /// <summary>Restarts the shake from the rest position.</summary>
    public void Play()
    {
        Stop();
        var loop = Object.Scene!.Loop;
        _shake = loop.Run(loop.SimpleShake(Strength, Duration, Vibrato, Set, random), Object);
    }

    public void UpdateInterval() => _next = Object.Scene!.Loop.Frame.RealTime + Interval;

    protected override void Enabled() => UpdateInterval();

    protected override void Update(float dt)
    {
        if (Object.Scene!.Loop.Frame.RealTime <= _next)
            return;
        _next += Interval;
        Play();
    }

    protected override void Disabled() => Stop();

    void Stop()
    {
        _shake?.Stop();
        Set(Vector3.Zero);
    }

    void Set(Vector3 offset) => (target.Position, target.Scale) = (offset, Vector3.One - offset);
}
