namespace Engine;

/// <summary>One frame's times in seconds. Scaled game time stops with <see cref="Loop.TimeScale"/> 0, the others go on.</summary>
public readonly record struct FrameTime(
    float Delta,
    float UnscaledDelta,
    double Time,
    double UnscaledTime,
    double RealTime,
    long Number
);
