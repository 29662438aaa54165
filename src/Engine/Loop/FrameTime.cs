namespace Engine;

/// <summary>A frame's times in seconds. Only scaled times follow <see cref="Loop.TimeScale"/>.</summary>
public readonly record struct FrameTime(
    float Delta,
    float UnscaledDelta,
    double Time,
    double UnscaledTime,
    double RealTime,
    long Number
);
