namespace Engine;

/// <summary>
/// Plays named clips on a tree of objects. Each track plays a queue of clips; where two tracks move the same bone,
/// the higher one wins.
/// </summary>
public sealed class Skeleton : Component
{
    readonly List<(string Name, SceneObject Object, Pose Setup)> _bones = [];
    readonly Dictionary<string, SkeletonClip> _clips = [];
    readonly List<TrackEntry?> _tracks = [];

    /// <summary>The cross-fade of new entries, in seconds.</summary>
    public float DefaultMix { get; set; }

    /// <summary>Whether the clips go on while the game is paused.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>Adds a bone. Its current local pose becomes its setup pose.</summary>
    public Skeleton With(string bone, SceneObject part)
    {
        _bones.Add((bone, part, part.LocalPose()));
        return this;
    }

    public Skeleton With(SkeletonClip clip)
    {
        _clips.Add(clip.Name, clip);
        return this;
    }

    public TrackEntry? GetCurrent(int track) => _tracks.ElementAtOrDefault(track);

    /// <summary>Replaces whatever the track plays or has queued.</summary>
    public TrackEntry SetAnimation(int track, string clip, bool loop)
    {
        var entry = CreateEntry(clip, loop);
        while (_tracks.Count <= track)
            _tracks.Add(null);
        Start(track, entry);
        return entry;
    }

    /// <summary>Queues a clip to play when the track's last entry has completed.</summary>
    public TrackEntry AddAnimation(int track, string clip, bool loop, float delay = 0)
    {
        var last = GetCurrent(track);
        while (last?.Next != null)
            last = last.Next;
        var entry = last == null ? SetAnimation(track, clip, loop) : CreateEntry(clip, loop);
        entry.Delay = delay;
        last?.Next = entry;
        return entry;
    }

    /// <summary>Moves every bone to its setup pose and drops all cross-fades.</summary>
    public void SetToSetupPose()
    {
        foreach (var (_, part, setup) in _bones)
            part.SetLocalPose(setup);
        foreach (var entry in _tracks)
            entry?.MixingFrom = null;
    }

    protected internal override void Update(float dt)
    {
        for (var track = 0; track < _tracks.Count; track++)
        {
            _tracks[track]?.Advance(IsUnscaled ? Object.Scene!.Loop.Frame.UnscaledDelta : dt);
            if (_tracks[track] is { HasCompleted: true, Next: { } next })
                Start(track, next);
        }
        foreach (var (name, part, setup) in _bones)
        {
            Pose? pose = null;
            for (var track = _tracks.Count - 1; track >= 0 && pose == null; track--)
                pose = _tracks[track]?.PoseOf(name);
            part.SetLocalPose(pose?.Under(setup) ?? setup);
        }
    }

    TrackEntry CreateEntry(string clip, bool loop) =>
        _clips.TryGetValue(clip, out var found)
            ? new(found, loop) { MixDuration = DefaultMix }
            : throw new ArgumentException($"The skeleton has no clip '{clip}'", nameof(clip));

    void Start(int track, TrackEntry entry)
    {
        entry.MixingFrom = _tracks[track];
        entry.MixingFrom?.ClearListeners();
        _tracks[track] = entry;
    }
}
