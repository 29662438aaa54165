namespace Game.Events.Winstreak;

// Plays the change since the last showing in order: up to the highest point, down, and up to the present.
sealed partial class WinstreakMainScreen
{
    const float CellSeconds = 0.38f,
        CrumbleSeconds = 0.34f,
        MaxFallSeconds = 3,
        PauseSeconds = 0.3f,
        FollowSeconds = 0.1f;

    static readonly AudioReference MoveUpSound = new("sounds/climb"),
        MoveDownSound = new("sounds/crumble"),
        CheckpointSound = new("sounds/checkpoint"),
        LandingSound = new("sounds/thud");

    bool _isFollowing;
    float _scrollSpeed;

    protected override async Task Replay(CancellationToken ct)
    {
        using var held = _opening;
        var (streak, record) = (Streak, Streak.Record);
        if (!record.MainOpened)
        {
            record.MainOpened = true;
            await Loop.DelayUnscaled(PauseSeconds, ct);
            await ScrollTo(() => Scroll.MaxOffset, FirstOpenScrollSeconds, ct);
        }
        _scrollSpeed = 0;
        _isFollowing = true;
        var shown = new Point(record.LastCheckpoint, record.LastStreak);
        var current = new Point(record.CurrentCheckpoint, record.CurrentStreak);
        if (streak.IsProgressLower())
        {
            if (!streak.SaveOnCheckpoints)
                await AnimateRaising(streak, shown, new(record.MaxCheckpoint, record.MaxStreak), ct);
            shown = streak.SaveOnCheckpoints ? current : new(0, 0);
            await AnimateFalling(streak, shown, ct);
        }
        await AnimateRaising(streak, shown, current, ct);
        streak.SaveProgress();
    }

    async Task AnimateRaising(WinstreakModel streak, Point from, Point to, CancellationToken ct)
    {
        var wins = from.Streak;
        for (var index = from.Checkpoint; index < Math.Min(to.Checkpoint, streak.Checkpoints.Count); index++)
        {
            await AnimateCellAppearing(wins, streak.Checkpoints[index].WinCount, ct);
            _audio.PlayOneShot(MoveUpSound, ct);
            await _track.Rise(isCheckpoint: true, CellSeconds, ct);
            await Loop.DelayUnscaled(PauseSeconds, ct);
            _info.UpdateCheckpoint(index + 1, 0);
            if (streak.ClaimReward(index) is { } gift)
                await Loop.Until(() => gift.HideCompletion.IsDone, ct);
            if (_track.TryReach(index))
                _audio.PlaySound(CheckpointSound);
            wins = 0;
        }
        if (from.Checkpoint <= to.Checkpoint && to.Checkpoint < streak.Checkpoints.Count)
            await AnimateCellAppearing(wins, to.Streak, ct);
    }

    async Task AnimateCellAppearing(int from, int to, CancellationToken ct)
    {
        for (var win = from + 1; win <= to; win++)
        {
            _audio.PlayOneShot(MoveUpSound, ct);
            await Task.WhenAll(
                _track.Rise(isCheckpoint: false, CellSeconds, ct),
                _info.UpdateProgress(win, CellSeconds, ct)
            );
        }
    }

    async Task AnimateFalling(WinstreakModel streak, Point to, CancellationToken ct)
    {
        await Loop.DelayUnscaled(PauseSeconds, ct);
        _audio.PlaySound(MoveDownSound);
        var kept = streak.CalculateCheckpointPosition(to.Checkpoint) + to.Checkpoint + Math.Max(0, to.Streak);
        var count = Math.Max(0, _track.CellCount - kept);
        var seconds = Math.Min(CrumbleSeconds, MaxFallSeconds / Math.Max(1, count));
        var draining = _info.UpdateProgress(to.Streak, seconds * count, ct);
        for (var i = 0; i < count; i++)
            await _track.Crumble(seconds, ct);
        await draining;
        _info.UpdateCheckpoint(to.Checkpoint, to.Streak);
        _audio.PlaySound(LandingSound);
        await Loop.DelayUnscaled(PauseSeconds, ct);
    }

    /// <summary>Keeps the token near the middle of the view, as a critically damped spring.</summary>
    void Follow(float dt)
    {
        const float Omega = 2 / FollowSeconds;
        var goal = _track.OffsetOfToken();
        var away = Scroll.Offset - goal;
        var decay = MathF.Exp(-Omega * dt);
        var push = (_scrollSpeed + Omega * away) * dt;
        _scrollSpeed = (_scrollSpeed - Omega * push) * decay;
        Scroll.Offset = goal + (away + push) * decay;
    }

    readonly record struct Point(int Checkpoint, int Streak);
}
