using System.Numerics;
using Core.Animators;
using Game.Meta.LiveOps;
using Game.Tutorials;
using Game.Tutorials.UI;
using Newtonsoft.Json;

namespace Game.Events.Digger;

sealed class DiggerOpenedTrigger : Trigger
{
    [EventHandler(DiggerEvent.OPENED)]
    void OnOpened() => Fire();
}

/// <summary>Fires when the first tutorial has ended, so that the second can begin in the same visit.</summary>
sealed class DiggerIntroducedTrigger : Trigger
{
    [EventHandler(TutorialEvent.COMPLETED)]
    void OnCompleted(TutorialEvent e)
    {
        if (e.Descriptor.Config is DiggerStartTutorialConfig)
            Fire();
    }
}

sealed class DiggerStartTutorialConfig : TutorialScriptConfig<DiggerStartTutorial>
{
    [JsonProperty("_textHint1")]
    public string TextHint1 { get; init; } = "";

    [JsonProperty("_textHint2")]
    public string TextHint2 { get; init; } = "";
}

sealed class DiggerMultiplierTutorialConfig : TutorialScriptConfig<DiggerMultiplierTutorial>
{
    [JsonProperty("_textHint")]
    public string TextHint { get; init; } = "";
}

/// <summary>A tutorial inside the main window. It is aborted when that window closes or the run ends.</summary>
abstract class DiggerTutorial<TConfig> : MetaTutorial<TConfig>
    where TConfig : TutorialScriptConfig
{
    [Inject]
    readonly DiggerManager _manager = null!;

    [Inject]
    readonly DependencyContainer _container = null!;

    DiggerMainWindowModel _window = null!;

    protected DiggerModel Digger => _window.DiggerModel;
    protected DiggerMainWindow View => _window.View!;

    protected sealed override bool CanRun =>
        _manager.Model is { OpenWindow: DiggerMainWindowModel { ShowCompletion.Succeeded: true } } digger
        && !Tutorials.IsActive<ITutorialScript>()
        && Suits(digger);

    protected sealed override float HeaderHeight => EventHeader.Height;

    protected bool IsChangingStage => _window.IsChangingStage;

    TutorialManager Tutorials => _container.Get<TutorialManager>();

    protected abstract bool Suits(DiggerModel digger);

    protected override void OnTrigger() => _window = (DiggerMainWindowModel)_manager.Model!.OpenWindow!;

    /// <summary>Waits for a condition, and is cancelled if the field is gone first.</summary>
    protected async Task WaitFor(Func<bool> condition, CancellationToken ct)
    {
        await Loop.Until(() => IsGone() || condition(), ct);
        if (!IsGone())
            return;
        WaitForNextOpening().Forget();
        throw new OperationCanceledException();

        bool IsGone() => Digger.OpenWindow != _window || !Digger.IsActive;
    }

    /// <summary>Shows a veil with some elements above it, and keeps the window open, until the result is disposed.</summary>
    protected IDisposable Highlight(bool tapToContinue, params (Element Element, string ID)[] parts)
    {
        foreach (var (element, id) in parts)
            if (element.Object.Get<TutorialVeilDisplayElement>() == null)
                _container.Inject(element.Object.Add(new TutorialVeilDisplayElement(id)));
        var veil = ShowVeil([.. parts.Select(part => part.ID), "tutorial_arrow"]);
        VeilModel!.TapToContinue = tapToContinue;
        _window.Locked = true;
        return new Disposable(() =>
        {
            _window.Locked = false;
            veil.Dispose();
        });
    }

    /// <summary>Shows a hint until the next click, also one on a highlighted element, or until its time is up.</summary>
    protected async Task HintUntilTap(string key, TutorialNoticePlace place, float seconds, CancellationToken ct)
    {
        using var waiting = CancellationTokenSource.CreateLinkedTokenSource(ct);
        var tap = WaitAnyTap(waiting.Token);
        var end = Loop.Frame.UnscaledTime + seconds;
        try
        {
            await TextHintStep(key, [], place, WaitFor(() => tap.IsCompleted || Loop.Frame.UnscaledTime >= end, ct));
        }
        finally
        {
            waiting.Cancel();
        }
    }

    /// <summary>An aborted tutorial would otherwise not return before the next change of game state.</summary>
    async Task WaitForNextOpening()
    {
        var tutorials = Tutorials;
        await Loop.Until(() => IsListenerKilled, tutorials.CancellationToken);
        if (tutorials.IsEnabled && !tutorials.IsCompleted(Descriptor))
            tutorials.RestartTutorial(Descriptor);
    }
}

/// <summary>Has the player dig at the largest gem, and then explains the field and the tablet.</summary>
sealed class DiggerStartTutorial(AdvisorController advisors) : DiggerTutorial<DiggerStartTutorialConfig>
{
    // The veil allows only one cell, so a player who cannot open it would be locked in.
    protected override bool Suits(DiggerModel digger) =>
        digger.ItemScore > 0 || digger.GetCell(TargetOf(digger)).IsUnlocked;

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [new(PointAtCell, "Step1", Passive: true), new(ExplainFrames, "Step2")];

    static Position2Int TargetOf(DiggerModel digger) => digger.Record.Gems.First().Position;

    async Task PointAtCell(CancellationToken ct)
    {
        TrackStep("digger_01_01");
        var target = TargetOf(Digger);
        if (!Digger.GetCell(target).IsUnlocked && View.FieldPanel.GetCellUI(target) is { } cell)
        {
            var tip = new AnimationTargetFunc(() =>
                cell.Object.WorldPosition() - new Vector3(0, View.FieldPanel.CellSize / 4, 0)
            );
            // The arrow comes from the side that has room for it.
            var rotation = target.X < Digger.FieldSize.X / 2 ? -90 : 90;
            var arrow = advisors.Show(new ArrowAdvisorModel(tip, rotation, follow: true, 1));
            using var pointer = new Disposable(arrow.Destroy);
            using var veil = Highlight(tapToContinue: false, (cell, target.ToString()));
            var opened = WaitFor(() => IsChangingStage || Digger.GetCell(target).IsUnlocked, ct);
            // In the center, the hint would cover the first row.
            var place = target.Y == 0 ? TutorialNoticePlace.Top : TutorialNoticePlace.Center;
            await TextHintStep(Config.TextHint1, [], place, DiggerArt.IconSet, opened);
        }
        TrackStep("digger_01_02");
    }

    async Task ExplainFrames(CancellationToken ct)
    {
        MarkCompleted();
        await WaitFor(() => !IsChangingStage && !TutorialVeilController.IsAnyShown, ct);
        TrackStep("digger_02_01");
        using var veil = Highlight(
            tapToContinue: true,
            (View.FieldPanel, nameof(DiggerMainFieldPanelUI)),
            (View.FramesPanel, nameof(DiggerMainFramesPanelUI))
        );
        await HintUntilTap(Config.TextHint2, TutorialNoticePlace.Center, float.PositiveInfinity, ct);
        TrackStep("digger_02_02");
    }
}

/// <summary>Waits for the first bonus of a stage, and then explains the multiplier.</summary>
sealed class DiggerMultiplierTutorial : DiggerTutorial<DiggerMultiplierTutorialConfig>
{
    const float HintSeconds = 4;

    protected override bool Suits(DiggerModel digger) => digger.Record.BonusesCount == 0;

    protected override IEnumerable<TutorialStepData> GetSteps() => [new(ExplainBonus, "Step1", Passive: true)];

    async Task ExplainBonus(CancellationToken ct)
    {
        await WaitFor(() => Digger.Record.BonusesCount > 0 && !TutorialVeilController.IsAnyShown, ct);
        TrackStep("digger_03_01");
        using var veil = Highlight(
            tapToContinue: false,
            (View.RewardsPanel.GetCurrentStage(), nameof(DiggerMainStageUI))
        );
        MarkCompleted();
        await HintUntilTap(Config.TextHint, TutorialNoticePlace.Top, HintSeconds, ct);
    }
}
