namespace Engine;

/// <summary>A named animation of a <see cref="Skeleton"/>: one function of progress for each bone it moves.</summary>
public sealed class SkeletonClip(string name, float seconds)
{
    readonly Dictionary<string, Func<float, Pose>> _bones = [];

    public string Name => name;
    public float Seconds => seconds;

    /// <param name="pose">Maps progress from 0 to 1 to a pose relative to the bone's setup pose.</param>
    public SkeletonClip With(string bone, Func<float, Pose> pose)
    {
        _bones.Add(bone, pose);
        return this;
    }

    internal Pose? PoseOf(string bone, float progress) =>
        _bones.TryGetValue(bone, out var pose) ? pose(progress) : null;
}
