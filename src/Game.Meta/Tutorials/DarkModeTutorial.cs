using Game.Settings;
using Game.Tutorials;

namespace Game.Meta.Tutorials;

sealed class DarkModeTutorialConfig : TutorialScriptConfig<DarkModeTutorial>;

/// <summary>Offers the dark theme on the home screen, then points at the settings button.</summary>
sealed class DarkModeTutorial(
    IUIThemeManager themes,
    TooltipController tooltips,
    WindowManager windows,
    UITutorialLocker locker
) : MetaTutorial<DarkModeTutorialConfig>
{
    const string LockReason = "dark_mode";

    protected override bool CanRun =>
        !themes.IsDark && !TutorialProfile.HasMarker(SettingsHandles.DarkModeTutorialMarker);

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [new(Introduce, "Step1", Passive: true), new(Point, "Step2", Passive: true)];

    async Task Introduce(CancellationToken ct)
    {
        TrackStep("hard_darkmode_01_01");
        var window = windows.Show(new DarkModeIntroWindowModel());

        // The window may wait for its turn, and other windows must stay usable until then.
        await window.ShowInitiation.AsTask().WaitAsync(ct);
        locker.AddLock(LockReason);
        try
        {
            await window.HideCompletion.AsTask().WaitAsync(ct);
            TutorialProfile.AddMarker(SettingsHandles.DarkModeTutorialMarker);
        }
        finally
        {
            locker.RemoveLock(LockReason);
        }
    }

    async Task Point(CancellationToken ct)
    {
        var button = await WaitForAnchor(SettingsButton.AnchorID, ct);
        TrackStep("hard_darkmode_02_01");
        var tooltip = tooltips.Show(
            TooltipModel.CreateTextTooltip(button, "darkmode.tooltip", TooltipPosition.AutoVertical)
        );
        await Loop.Until(() => tooltip.IsDestroyed, ct);
    }

    [EventHandler(UIThemeEvent.CHANGED)]
    void ThemeChanged() => TrackStep(themes.IsDark ? "soft_darkmode_01_02" : "soft_darkmode_01_03");
}
