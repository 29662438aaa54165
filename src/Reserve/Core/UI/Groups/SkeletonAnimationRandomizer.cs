namespace Core.UI;

/// <summary>
/// Starts a random clip at a random point and speed whenever its object is enabled, so that copies of one figure do
/// not move in step.
/// </summary>
/// <param name="animations">The clips to pick from. Without any, the clip that the track already plays is used.</param>
public sealed class SkeletonAnimationRandomizer(Skeleton skeleton, params IReadOnlyList<string> animations) : Component
{
    public int TrackIndex { get; init; }
    public bool Loop { get; init; } = true;

    /// <summary>The start, as a fraction of the clip's length.</summary>
    public RangeFloat StartTimeRange { get; init; } = new(0, 1);
    public RangeFloat TimeScaleRange { get; init; } = new(1, 1);

    protected override void Enabled()
    {
        if ((animations.Random() ?? skeleton.GetCurrent(TrackIndex)?.Clip.Name) is not { } clip)
            return;
        skeleton.SetToSetupPose();
        var entry = skeleton.SetAnimation(TrackIndex, clip, Loop);
        entry.TrackTime = StartTimeRange.Random() * entry.Clip.Seconds;
        entry.TimeScale = TimeScaleRange.Random();
    }
}
