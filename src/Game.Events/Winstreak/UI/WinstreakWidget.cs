using Engine.Graphics;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Events.Winstreak;

sealed class WinStreakWidgetModel(WinstreakModel model)
    : FeatureWidgetModel(model, model.Config.Widget.ToString(), model.Config.WidgetRoot, order: 500);

/// <summary>Shows the checkpoint being climbed and the gifts that wait. Its bar runs on from where it was last seen.</summary>
sealed class WinstreakWidget : FeatureWidget<WinstreakModel>
{
    const float FillSeconds = 0.5f,
        StepSeconds = 0.1f;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IGameStateManager _states = null!;

    readonly Badge _checkpoint = new(tone: Toy.Azure) { IgnoresPointer = true, Place = Place.At(0, 1, x: -6, y: 2) };
    int _shownCheckpoint;
    bool _isAnimating;

    public float Fill { get; private set; }

    protected override LocalizationText? Caption => Feature.Started ? null : new("winstreak.start");
    protected override bool HasClaim => Feature.Started && Unclaimed > 0;

    int Unclaimed => Feature.GetUnclaimedRewardCount(_shownCheckpoint);
    float Progress => Feature.Record.CurrentCheckpoint + Feature.GetCurrentCheckpointProgress();

    protected override BaseWidgetFace CreateFace()
    {
        var face = new WidgetFace(EventLook.Streak.Tone, StreakArt.Emblem);
        face.Add(_checkpoint);
        return face;
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        var streak = (WinstreakModel)Injection.Feature;
        var seen = streak.Record.ProgressVisual;
        _shownCheckpoint = Math.Min((int)seen, streak.Checkpoints.Count);
        Fill = seen - _shownCheckpoint;
        _isAnimating = false;
        return base.OnInitialize(ct);
    }

    protected override void Refresh()
    {
        base.Refresh();
        var isRunning = Feature.Started && Feature.IsUnlocked;
        if (isRunning)
            Face.SetBadge(Unclaimed);
        else
            Face.SetBadge(Feature.IsUnlocked);
        _checkpoint.Object.IsActiveSelf = isRunning;
        _checkpoint.SetLiteral("{0}", Math.Min(_shownCheckpoint + 1, Feature.Checkpoints.Count));
        SetFill(isRunning ? Fill : null);
        if (!_states.IsSwitching)
            TryAnimate();
    }

    [EventHandler(WinstreakEvent.STARTED)]
    [EventHandler(WinstreakEvent.REWARD_CLAIMED)]
    void OnChanged()
    {
        if (Feature is { IsDisposed: false })
            Refresh();
    }

    [EventHandler(TransitionEvent.HIDE_COMPLETION)]
    void TryAnimate()
    {
        if (!_isAnimating && Feature is { IsDisposed: false } && Feature.Record.ProgressVisual != Progress)
            Animate(DestroyCancellationToken).Forget();
    }

    async Task Animate(CancellationToken ct)
    {
        _isAnimating = true;
        var checkpoint = Feature.Record.CurrentCheckpoint;
        var fill = Feature.GetCurrentCheckpointProgress();
        Feature.Record.ProgressVisual = Progress;
        while (_shownCheckpoint < checkpoint)
        {
            await FillTo(1, ct);
            _loop.Play(FillSeconds, t => _checkpoint.Object.Scale = new(1.6f - 0.6f * t), Ease.OutBack, ct).Forget();
            await _loop.DelayUnscaled(StepSeconds, ct);
            _shownCheckpoint++;
            Fill = 0;
            Refresh();
        }
        _shownCheckpoint = checkpoint;
        Refresh();
        await FillTo(fill, ct);
        _isAnimating = false;
    }

    Task FillTo(float target, CancellationToken ct)
    {
        var from = Fill;
        return _loop.Play(FillSeconds, Show, Ease.OutQuad, ct);

        void Show(float t)
        {
            Fill = float.Lerp(from, target, t);
            SetFill(Fill);
        }
    }
}
