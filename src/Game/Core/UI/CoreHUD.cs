using Engine.Graphics;
using Game.Shell;

namespace Game.Core.UI;

/// <summary>
/// What stands around a level in play, in every game mode: its name, the speed, the way to the settings, and what the mode brings.
/// </summary>
public sealed class CoreHUD : HUD, ISeamlessTransitionHandler
{
    /// <summary>Slots for the mode's widgets.</summary>
    public const string HeaderRoot = "core.header.root",
        LeftRoot = "core.left_widget.root";

    const float Edge = 40,
        HeaderHeight = 210;

    /// <summary>The free area reaches below the view: spare containers would stand there, but nothing brings any yet.</summary>
    const float FooterHeight = -240;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly List<IGameplayInjectionProvider> _providers = [];

    [Inject(Optional = true)]
    readonly ISeamlessTransitionRegistry? _transitions = null;

    public Task OnSeamlessTransitionStart(GameParams nextLevelParams) => InjectLevelWidgets();

    public Task OnSeamlessTransitionEnd(GameParams nextLevelParams) => Task.CompletedTask;

    protected override Element Build() =>
        new Element
        {
            new GameplayCameraAdaptive { Place = Place.Fill(Edge / 2, HeaderHeight, Edge / 2, FooterHeight) },
            new SquareButton(Sign.Pause, ShowSettings) { Place = Place.At(0, 1, x: Edge, y: -50) },
            new UIModuleRoot(HeaderRoot) { Place = Place.At(0.5f, 1, y: -46) },
            new SpeedUpToggle { Place = Place.At(1, 1, x: -Edge, y: -50) },
            new UIModuleRoot(LeftRoot) { Place = Place.At(0, 1, x: Edge, y: -HeaderHeight) },
        };

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        _transitions?.Register(this);
        await base.ShowInitiation(ct);
        await InjectLevelWidgets();
    }

    protected override Task HideCompletion(CancellationToken ct)
    {
        _transitions?.Unregister(this);
        return base.HideCompletion(ct);
    }

    protected override Task OnReinitializeAfterRetention()
    {
        _transitions?.Register(this);
        RejectAllWidgets();
        return InjectLevelWidgets();
    }

    [EventHandler(CoreAdditionalWidgetEvent.ADDED)]
    void OnAdditionalWidget(UIModuleInjection injection) => InjectWidget(injection).Forget();

    void ShowSettings() => _windows.Show(new PlainSettingsModel { IsInLevel = true });

    /// <summary>The HUD stands even when a widget fails.</summary>
    async Task InjectLevelWidgets()
    {
        try
        {
            await InjectWidgets([
                .. _providers.Select(provider => provider.GetInjection()).OfType<UIModuleInjection>(),
            ]);
        }
        catch (Exception why)
        {
            Log.Error($"[CoreHUD] {why.Message}", why);
        }
    }
}

/// <summary>Any feature may put a widget into the HUD of a level in play.</summary>
public sealed class CoreAdditionalWidgetEvent(string type, UIModuleInjection injection) : Event(type)
{
    public const string ADDED = "CoreAdditionalWidgetEvent.ADDED";

    public UIModuleInjection Injection => injection;
}
