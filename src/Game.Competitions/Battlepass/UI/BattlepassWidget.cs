using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Competitions.Battlepass;

/// <summary>Shows the countdown, the way to the next level and the number of rewards that wait.</summary>
sealed class BattlepassWidget : FeatureWidget<BattlepassGlobalModel>
{
    const float FillSeconds = 0.5f,
        PauseSeconds = 0.1f;

    [Inject]
    readonly IGameStateManager _states = null!;

    [Inject]
    readonly Loop _loop = null!;

    /// <summary>The level up to which rewards are counted. It follows the bar.</summary>
    int _level;
    bool _isAnimating;

    public float Fill { get; private set; }

    protected override bool HasClaim => Unclaimed > 0;

    // The pass starts a moment after the level is reached.
    protected override int UnlockLevel => Feature.Visual.LevelsToUnlock + 1;

    int Unclaimed => Feature.IsActive ? Feature.CalculateUnclaimedRewardsCount(_level) : 0;
    int Score => Feature.Table.ContainsChest ? Feature.GetFullScore() : Feature.GetScore();

    protected override BaseWidgetFace CreateFace() =>
        new WidgetFace(EventLook.Pass.Tone, BattlepassArt.Ticket(isGold: true));

    protected override void Refresh()
    {
        if (!_isAnimating)
        {
            var seen = Feature.Data.WidgetVisualScore;
            _level = Feature.GetProgress(seen).Level;
            Show(FillOf(seen));
        }
        base.Refresh();
        Face.SetBadge(Unclaimed);
        if (!_states.IsSwitching)
            TryAnimate();
    }

    float FillOf(int score) =>
        Feature.Table.ContainsChest && score >= Feature.GetChestStartScore()
            ? Math.Clamp((float)Feature.GetChestScore(score) / Feature.Table.ChestConfig.MaxPoints, 0, 1)
            : Feature.GetProgress(score).Fraction;

    void Show(float fill)
    {
        Fill = fill;
        SetFill(Feature.IsActive ? fill : null);
    }

    async Task Animate(CancellationToken ct)
    {
        var score = Feature.Data.WidgetVisualScore = Score;
        var target = Feature.GetProgress(score).Level;
        var last = Math.Min(target, Feature.Table.Levels.Count - 1);
        var pace = Math.Min(1, 4f / Math.Max(1, last - _level));
        _isAnimating = true;
        try
        {
            while (_level < last)
            {
                await FillTo(1, FillSeconds * pace);
                await _loop.Delay(PauseSeconds * pace, ct);
                _level++;
                Face.SetBadge(Unclaimed);
                if (_level < Feature.Table.Levels.Count - 1 || Feature.Table.ContainsChest)
                    Show(0);
            }
            await FillTo(FillOf(score), FillSeconds);
        }
        finally
        {
            _isAnimating = false;
        }

        Task FillTo(float fill, float seconds)
        {
            var from = Fill;
            return _loop.Play(seconds, t => Show(float.Lerp(from, fill, t)), Ease.OutQuad, ct);
        }
    }

    [EventHandler(TransitionEvent.HIDE_COMPLETION)]
    void TryAnimate()
    {
        if (
            Feature is { IsActive: true, IsDisposed: false }
            && !_isAnimating
            && Score != Feature.Data.WidgetVisualScore
        )
            Animate(DestroyCancellationToken).Forget();
    }

    [EventHandler(BattlepassEvent.ACTIVATED)]
    void OnBattlepassActivated(BattlepassModel battlepass)
    {
        if (battlepass == Feature)
            Refresh();
    }
}
