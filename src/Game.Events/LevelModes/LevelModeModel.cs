using System.Diagnostics.CodeAnalysis;
using Game.Meta.LiveOps;

namespace Game.Events.LevelModes;

/// <summary>A feature whose levels are played in a game state of its own. It is the context of those levels.</summary>
abstract class LevelModeModel : DayFeatureModel, ILevelModeContext
{
    [Inject]
    readonly IGameStateGateway _gateway = null!;

    bool _inAction;

    public abstract LevelModeVisual Visual { get; }
    public string WinScreenTemplate => Visual.WinScreen;
    public string LoseScreenTemplate => Visual.LoseScreen;
    public string SettingsTemplate => Visual.CoreSettings;
    public string LevelWidgetAsset => Visual.LevelWidgetAsset;
    public int ReviveForAdLimit => GameplayBalance.ReviveForAdLimit;

    [Inject]
    protected LevelModePayments Payments { get; private set; } = null!;

    [Inject]
    protected RewardManager Rewards { get; private set; } = null!;
    protected abstract LevelModeBalance GameplayBalance { get; }

    public abstract ILevelInfo? GetLevel(int levelId);

    public abstract int GetLevelAttempt(int levelId);

    public abstract ILevelReward? GetLevelReward();

    public abstract void OnLevelStart(int levelId);

    public virtual bool IsLoopActive() => false;

    public bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price) =>
        GameplayBalance.TryGetRevivePrice(reviveCount, out price);

    public IMetaEventTabQueueActionProvider GetMetaEventTabQueueActionProvider() => new ActionProvider(this);

    public override IEnumerable<UIModuleInjection> GetWidgets() =>
        [new FeatureWidgetModel(this, Visual.Widget, Visual.WidgetRoot)];

    public IUILifecycle ShowInfoWindow() => Windows.Show(new InfoWindowModel(this));

    protected abstract LevelModeStateParams CreateRequest(GameParams gameParams);

    /// <summary>Enters a level, without an interstitial or a redirect.</summary>
    protected Task EnterCore(int levelId, string source) =>
        _gateway.EnterGameplay(CreateRequest(new(levelId, source)), GameplayEntryOptions.None);

    /// <summary>Runs a flow that leads into a level. A request that comes while one is running is dropped.</summary>
    protected async Task RunExclusive(Func<Task> flow)
    {
        if (_inAction)
            return;
        _inAction = true;
        try
        {
            await flow();
        }
        finally
        {
            _inAction = false;
        }
    }

    sealed class InfoWindowModel : FeatureWindowModel
    {
        public InfoWindowModel(LevelModeModel mode)
            : base(mode, mode.Visual.Info) => Layer = UILayer.Overlay;
    }

    sealed class ActionProvider(LevelModeModel mode) : IMetaEventTabQueueActionProvider
    {
        public bool IsActive => !mode.IsDisposed;

        public async Task Show(CancellationToken ct) => await mode.Show("auto").HideCompletion;
    }
}
