namespace Game.Competitions.Battlepass;

// Everything that moves: the scrolling, the filling of the bars and the unlocking of the premium line.
sealed partial class BattlepassMainScreen
{
    const float AutoScrollSeconds = 0.6f,
        PauseSeconds = 0.6f,
        FillSeconds = 0.5f,
        LevelScrollSeconds = 0.4f;

    /// <summary>A climb of more levels than this is sped up, because the screen cannot be closed meanwhile.</summary>
    const float UnhurriedLevels = 4;

    static readonly AudioReference FillSound = new("sounds/count"),
        UnlockSound = new("sounds/unlock");

    [Inject]
    readonly IAudioManager _sounds = null!;

    CancellationTokenSource? _chestAnimation;

    bool HasTier => Battlepass.IsPartlyActivated || Battlepass.IsFullActivated;

    /// <summary>The row of the level that the shown score works towards.</summary>
    int CurrentRow => Math.Min(Battlepass.GetProgress(Data.VisualScore).Level + 1, Table.Levels.Count - 1);

    int? FirstUnclaimedRow =>
        Battlepass.GetAvailableCells().Where(cell => cell.Target <= Data.VisualScore).Min(cell => (int?)cell.Level);

    protected override async Task Replay(CancellationToken ct)
    {
        Log.Info($"[BattlePassVisual] {CurrentRow} => {Table.Levels.Count}");
        // A finished ladder has no level to work towards, so it stays at its first unclaimed reward.
        if (Data.VisualScore < Battlepass.GetChestStartScore())
            await ScrollToLine(CurrentRow, AutoScrollSeconds, ct);
        await Loop.Delay(PauseSeconds, ct);
        if (!Data.PaidVisual && HasTier)
            using (Hold())
                await AnimateUnlock(ct);
        if (Data.VisualScore < Battlepass.GetScore())
            using (Hold())
                await AnimateProgress(ct);
        await AnimateChest(ct);
    }

    /// <summary>Scrolls the line to the middle, as nearly as the top line can be shown whole.</summary>
    Task ScrollToLine(int line, float seconds, CancellationToken ct)
    {
        const float height = BattlepassLineItemView.Height;
        var scroll = _list.Scroll;
        var from = scroll.Offset;
        var top = MathF.Round(line + 0.5f - scroll.Size.Y / 2 / height);
        var to = Math.Clamp(top * height, 0, scroll.MaxOffset);
        return from == to
            ? Task.CompletedTask
            : Loop.Play(seconds, t => scroll.Offset = float.Lerp(from, to, t), Ease.InOutCubic, ct);
    }

    async Task AnimateProgress(CancellationToken ct)
    {
        var levels = Table.Levels;
        var target = Battlepass.GetScore();
        var shown = Data.VisualScore;
        var gained = levels.Count(threshold => threshold > shown && threshold <= target);
        var pace = Math.Min(1, UnhurriedLevels / Math.Max(1, gained));
        while (shown < target)
        {
            var (level, from, span) = Battlepass.GetProgress(shown);
            var to = Math.Min(span, target - levels[level]);
            _sounds.PlaySound(FillSound, ct);
            await Loop.Play(
                FillSeconds * pace * Math.Max(0.4f, (float)(to - from) / span),
                t =>
                {
                    var points = float.Lerp(from, to, t);
                    _position = level + points / span;
                    _localBar.ShowLevel(points, span, level + 2);
                },
                Ease.OutQuad,
                ct
            );
            shown = levels[level] + to;
            if (to < span)
                break;
            ShowScore(shown);
            _sounds.PlaySound(UnlockSound, ct);
            for (var row = level; row <= level + 2; row++)
                _list.RowOf(row)?.UpdateStop();
            _list.RowOf(level + 1)?.AnimateLevelUp().Forget();
            await ScrollToLine(level + 2, LevelScrollSeconds * pace, ct);
        }
        Data.VisualScore = target;
        _list.Refresh();
    }

    /// <summary>Counts the points beyond the last level into the chest, one reward at a time.</summary>
    async Task AnimateChest(CancellationToken showing)
    {
        _chestAnimation?.Cancel();
        _chestAnimation = CancellationTokenSource.CreateLinkedTokenSource(showing);
        var ct = _chestAnimation.Token;
        var score = Battlepass.GetFullScore();
        if (!Table.ContainsChest)
            return;
        var chest = Table.ChestConfig;
        var shown = Math.Max(0, Battlepass.GetChestScore(Data.VisualScore));
        var target = Math.Min(Battlepass.GetChestScore(score), chest.MaxPoints);
        while (shown < target)
        {
            _chest.Reach();
            var from = shown % chest.RewardPoints;
            var to = Math.Min(chest.RewardPoints, from + target - shown);
            _sounds.PlaySound(FillSound, ct);
            await Loop.Play(
                FillSeconds * (to - from) / chest.RewardPoints,
                t => _localBar.ShowChest(float.Lerp(from, to, t), chest),
                Ease.OutQuad,
                ct
            );
            shown += to - from;
            ShowChestPoints(shown);
            await _chest.AnimateCount(shown / chest.RewardPoints, ct);
        }
        Data.VisualScore = score;
        ShowScore(score);
        await _chest.AnimateProgress(ct);
    }

    /// <summary>Unlocks the premium cells in sight one after another, and all others at once.</summary>
    async Task AnimateUnlock(CancellationToken ct)
    {
        var rows = Enumerable.Range(0, _list.Count).Where(index => _list.RowOf(index) != null).ToList();
        _lockedRows.UnionWith(rows);
        Data.PaidVisual = true;
        AnimateActivateButton().Forget();
        foreach (var index in rows)
        {
            foreach (var cell in _list.RowOf(index)?.PremiumCells.ToList() ?? [])
            {
                _sounds.PlaySound(UnlockSound, ct);
                await cell.AnimateUnlock(ct);
            }
            _lockedRows.Remove(index);
        }
        _list.Refresh();
    }

    Task AnimateActivateButton()
    {
        UpdateActivateButtonState();
        var shown = _activated.IsActive ? _activated.Object : _activate.Object;
        return Loop.Play(0.4f, t => shown.Scale = new(t, t, 1), Ease.OutBack);
    }

    async Task AnimatePurchase(CancellationToken ct)
    {
        using var held = Hold();
        await Loop.Until(() => !_windows.IsShowInitiated(nameof(RewardScreen)), ct);
        await (Data.PaidVisual ? AnimateActivateButton() : AnimateUnlock(ct));
        if (Table.ContainsChest && Data.VisualScore == Battlepass.GetFullScore())
            await _chest.AnimateProgress(ct);
    }

    [EventHandler(BattlepassEvent.PASS_ACQUIRED)]
    void OnBattlepassAcquired()
    {
        RefreshNoAds();
        Play(AnimatePurchase).Forget();
    }

    [EventHandler(BattlepassEvent.CHEST_CLAIMED)]
    void OnChestClaimed() => Play(AnimateChest).Forget();
}
