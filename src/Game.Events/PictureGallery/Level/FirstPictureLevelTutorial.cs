using System.Numerics;
using Core.Animators;
using Engine.Graphics;
using Game.Core.UI;
using Game.Tutorials;
using Game.Tutorials.UI;
using Kernel.Level;
using Kernel.Mechanics.PictureBoxes;
using Kernel.View;
using Newtonsoft.Json;

namespace Game.Events.PictureGallery;

sealed class FirstPictureLevelTutorialConfig : TutorialScriptConfig<FirstPictureLevelTutorial>
{
    [JsonProperty("_slotID1")]
    public int SlotID1 { get; init; }

    [JsonProperty("_slotID2")]
    public int SlotID2 { get; init; }

    [JsonProperty("_arrowScale")]
    public float ArrowScale { get; init; } = 0.7f;

    /// <summary>How far above the unloader the arrow stands, in design units.</summary>
    [JsonProperty("_arrowOffset")]
    public float ArrowOffset { get; init; } = 60;
}

/// <summary>
/// Leads through two taps of the first picture and then shows the unloader. It must run in the background: in the
/// queue it would stand before the announcement that it waits for.
/// </summary>
sealed class FirstPictureLevelTutorial(
    TutorialVeilController veils,
    TutorialVeilExclusionRegistry holes,
    PictureAnnouncer announcer,
    Canvas canvas
) : CoreTutorialScript<FirstPictureLevelTutorialConfig>
{
    protected override bool CanRun
    {
        get
        {
            if (!LevelModel.ContainType<PictureBoxModel>())
                return false;
            if (LevelModel.LevelID != 1)
                ForceComplete();
            return LevelModel.LevelID == 1;
        }
    }

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [
            new(ct => GuideTap(Config.SlotID1, 1, ct), StepId(1), Passive: true),
            new(ct => GuideTap(Config.SlotID2, 2, ct), StepId(3), Passive: true),
            new(ShowUnloader, StepId(5), Passive: true),
        ];

    static string StepId(int number) => $"hard_picturegallery_core_0{number}";

    async Task GuideTap(int slotId, int step, CancellationToken ct)
    {
        if (!TryGetObject<PictureSlotModel, PictureSlotView>(slotId, out var slot, out _))
            return;
        await Loop.Until(() => announcer.IsOver && !veils.IsAnyShown, ct);
        var group = slot.PictureModel.GetSameBlocks(slot);
        var cells = slot.PictureModel.Slots.Where(cell => group.Any(block => block == cell.Block));
        var veil = new TutorialVeilModel([], tapToContinue: false);
        using var shown = Highlight(
            step,
            veil,
            cells.Select(cell => Bounds.Square(cell.Position, PictureBoxModel.SLOT_SIZE))
        );
        await HandAdvisorTask(
            new(new AnimationTargetFunc(() => WorldToUIPos(new(slot.Position, 0)))) { OverrideSorting = true },
            () => !slot.IsEmpty && !slot.HasInstalledBlock,
            ct
        );
        TrackStep(StepId(2 * step));
    }

    async Task ShowUnloader(CancellationToken ct)
    {
        if (LevelModel.ConveyorUnloaderModel is not { } unloader)
            return;
        await Loop.Until(() => !veils.IsAnyShown, ct);
        var area = ConveyorUnloaderView.BoundsOf(unloader);
        var isClicked = false;
        var veil = new TutorialVeilModel([], tapToContinue: true) { OnClick = () => isClicked = true };
        using var shown = Highlight(3, veil, [area]);
        var tip = new AnimationTargetFunc(() => WorldToUIPos(area.Center) + new Vector3(0, Config.ArrowOffset, 0));
        var arrow = AdvisorController.Show(new ArrowAdvisorModel(tip, rotation: 0, follow: true, Config.ArrowScale));
        using (new Disposable(() => AdvisorController.Hide(arrow)))
            await Loop.Until(() => isClicked, ct);
        TrackStep(StepId(6));
    }

    /// <summary>Shows a step's notice and a veil that leaves some areas of the level open, until it is disposed.</summary>
    Disposable Highlight(int step, TutorialVeilModel veil, IEnumerable<Bounds> areas)
    {
        var open = areas.Select(area => new Hole(area, ViewManager, canvas)).ToList();
        open.ForEach(holes.Register);
        var notice = ShowNotice(
            new TutorialNoticeModel(
                $"picturegallery.core.tutorial.step{step}",
                [],
                nameof(VeiledTutorialNotice),
                TutorialNoticePlace.Bottom
            )
            {
                IsCloseButtonVisible = false,
            }
        );
        veils.Show(veil);
        return new(() =>
        {
            veils.Hide(veil);
            notice.Dispose();
            open.ForEach(holes.Unregister);
        });
    }

    [EventHandler(WindowEvent.SHOW_PREPARATION)]
    void OnWindowOpening(WindowModel model)
    {
        if (IsRunning && model is BaseWinScreenModel)
            ForceComplete();
    }

    sealed class Hole(Bounds area, ViewManager views, Canvas canvas) : ITutorialVeilExclusion
    {
        const float Padding = 10;

        public bool TryGetViewportRect(out Vector4 rect)
        {
            var min = (views.WorldToUIPos(area.Min) - new Vector2(Padding)) / canvas.ViewSize;
            var max = (views.WorldToUIPos(area.Max) + new Vector2(Padding)) / canvas.ViewSize;
            rect = new(min, max.X, max.Y);
            return true;
        }
    }
}
