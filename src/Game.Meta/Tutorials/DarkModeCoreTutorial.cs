using Game.Core.UI;
using Game.Settings;
using Game.Tutorials;
using Game.Tutorials.UI;

namespace Game.Meta.Tutorials;

sealed class DarkModeCoreTutorialConfig : TutorialScriptConfig<DarkModeCoreTutorial>;

/// <summary>Leads from a level's pause button to the theme switch.</summary>
sealed class DarkModeCoreTutorial(IUIThemeManager themes, TooltipController tooltips, WindowManager windows)
    : CoreTutorialScript<DarkModeCoreTutorialConfig>
{
    TooltipModel? _tooltip;
    CoreTooltipArea? _area;
    ArrowAdvisorModel? _arrow;
    bool _isWindowOpen;
    bool _isCompleted;

    protected override bool CanRun =>
        !themes.IsDark && !TutorialProfile.HasMarker(SettingsHandles.DarkModeTutorialMarker);

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [new(PointAtButton, "dark_mode_core_1", Passive: true), new(PointAtSwitch, "dark_mode_core_2", Passive: true)];

    protected override void OnDisposed()
    {
        _tooltip?.Destroy();
        _area?.IsInUse = false;
        _arrow?.Destroy();
    }

    async Task PointAtButton(CancellationToken ct)
    {
        await Loop.Delay(0.5f, ct);
        await Poll(() => !windows.IsAnyShown, 0.5f, ct);
        var button = await WaitForAnchor(SettingsButton.AnchorID, ct);
        TrackStep("hard_darkmode_core_01_01");
        _area = Loop.Scene.Root.Find<CoreTooltipArea>();
        _area?.IsInUse = true;
        var parameters = new TooltipParameters(button)
        {
            BoundaryRect = _area,
            Timeout = 0,
            RemoveOnInput = false,
            RemoveOnWindow = false,
            UpdatePosition = true,
        };
        _tooltip = tooltips.Show(TooltipModel.CreateTextTooltip(parameters, "darkmode.core.tooltip"));

        // The tooltip must not stay over the result screen.
        await Loop.Until(() => _isWindowOpen || IsLevelWon || windows.IsAnyShown, ct);
        tooltips.Hide(_tooltip);
        _area?.IsInUse = false;
        await Loop.Until(() => _isWindowOpen, ct);
    }

    async Task PointAtSwitch(CancellationToken ct)
    {
        await WaitForAnchor(SettingsHandles.ThemeAnchor, ct);
        TrackStep("hard_darkmode_core_02_01");
        MarkCompleted();
        _arrow = AdvisorController.Show(
            new ArrowAdvisorModel(SettingsHandles.ThemeAnchor, 0, follow: true, 0.5f)
            {
                OverrideSorting = true,
                SortingOrder = 3,
            }
        );
        await Loop.Until(() => _isCompleted, ct);
    }

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void WindowOpened(Type window) => _isWindowOpen |= window == typeof(CoreSettingsWindow);

    [EventHandler(WindowEvent.HIDE_INITIATION)]
    void WindowClosed(Type window) => _isCompleted |= window == typeof(CoreSettingsWindow) && _isWindowOpen;

    [EventHandler(UIThemeEvent.CHANGED)]
    void ThemeChanged()
    {
        TrackStep("soft_darkmode_core_01_02");
        _isCompleted = true;
    }
}
