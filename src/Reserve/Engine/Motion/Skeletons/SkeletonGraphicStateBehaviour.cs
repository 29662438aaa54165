namespace Engine;

/// <summary>One clip in the list of a <see cref="SkeletonGraphicStateBehaviour"/>.</summary>
/// <param name="MixDuration">The cross-fade of a list's first entry. At 0 or less it starts from the setup pose.</param>
public sealed record SkeletonAnimationTrackEntry(
    string Animation,
    float Delay = 0,
    bool Loop = false,
    float MixDuration = -1,
    bool RandomizeStartTime = false
);

/// <summary>Plays a list of skeleton clips whenever an animator enters a state.</summary>
public sealed class SkeletonGraphicStateBehaviour(params SkeletonAnimationTrackEntry[] tracks)
{
    public int TrackIndex { get; init; }
    public float TimeScale { get; init; } = 1;

    /// <summary>The animator trigger that is set whenever the last clip completes.</summary>
    public string? OnCompleteTrigger { get; init; }

    /// <summary>Attaches to a state. The animator's object or a descendant must have a <see cref="Skeleton"/>.</summary>
    public void Attach(StateAnimator animator, string state, Random random)
    {
        animator.Entered += entered =>
        {
            if (entered == state)
                OnStateEnter(animator, random);
        };
        if (animator.Current == state)
            OnStateEnter(animator, random);
    }

    void OnStateEnter(StateAnimator animator, Random random)
    {
        var skeleton = animator.Object.Find<Skeleton>(inactive: true)
            ?? throw new InvalidOperationException($"'{animator.Object.Name}' has no skeleton");
        var handlers = new List<SkeletonStateBehaviourEventHandler>();
        animator.Object.Collect(handlers, inactive: true);
        for (var i = 0; i < tracks.Length; i++)
        {
            var track = tracks[i];
            var entry =
                i == 0
                    ? Start(skeleton, track)
                    : skeleton.AddAnimation(TrackIndex, track.Animation, track.Loop, track.Delay);
            entry.TimeScale = TimeScale;
            if (track.RandomizeStartTime)
                entry.TrackTime = random.NextSingle() * entry.Clip.Seconds;
            if (i == tracks.Length - 1 && !string.IsNullOrEmpty(OnCompleteTrigger))
                entry.Complete += () => animator.SetTrigger(OnCompleteTrigger);
            foreach (var handler in handlers)
                handler.SubscribeTrack(entry);
        }
    }

    TrackEntry Start(Skeleton skeleton, SkeletonAnimationTrackEntry track)
    {
        var entry = skeleton.SetAnimation(TrackIndex, track.Animation, track.Loop);
        entry.Delay = track.Delay;
        if (track.MixDuration > 0)
            entry.MixDuration = track.MixDuration;
        else
            skeleton.SetToSetupPose();
        return entry;
    }
}

/// <summary>Runs a callback when an animator state sets or queues the clip of that name.</summary>
public sealed class SkeletonStateBehaviourEventHandler : Component
{
    readonly Dictionary<string, Action> _callbacks = [];

    public SkeletonStateBehaviourEventHandler With(string trackName, Action onStart)
    {
        _callbacks.Add(trackName, onStart);
        return this;
    }

    public void SubscribeTrack(TrackEntry entry) => _callbacks.GetValueOrDefault(entry.Clip.Name)?.Invoke();
}
