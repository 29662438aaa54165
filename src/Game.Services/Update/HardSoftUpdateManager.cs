using Game.Services.Admin;

namespace Game.Services.Update;

[ActionPriority]
static class HardSoftUpdateActionPriorities
{
    public const string HardSoftUpdateAction = "HardSoftUpdateAction";
}

/// <summary>Asks players of old versions to update, once per run, and rewards them when they have.</summary>
sealed class HardSoftUpdateManager(
    HardSoftUpdateSettings settings,
    StoreConfig store,
    IProfileManager profiles,
    IRemoteConfigRepository remote,
    RequirementChecker checker,
    IActionQueue queue,
    WindowManager windows,
    IPlatform platform,
    QMX qmx
) : ICheatProvider
{
    /// <summary>The storage key of the version at which the prompt was last queued.</summary>
    public const string LAST_VERSION = "hard_soft_update_last_version";

    static readonly Version Current = new(Device.Version);

    bool _notified;

    /// <summary>Whether the hard prompt was shown. It then returns in every state, so that it cannot be escaped.</summary>
    bool _isBlocked;

    public int Priority => 2000;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "HardSoft",
                0,
                Closing.Button("Show Hard Update Window", () => windows.Show(CreateModel(hard: true))),
                Closing.Button("Show Soft Update Window", () => windows.Show(CreateModel(hard: false))),
                Closing.Button("Show Reward Window", () => ApplyRewards().Forget()),
                Closing.Button("Clear", () => Storage.DeleteKey(LAST_VERSION))
            ),
        ];

    UpdateStatus Status => settings.Config.GetStatus(Device.Platform, Current);
    StorageProfile Storage => profiles.Get<StorageProfile>();

    public void Track(string name) => qmx.LogEvent(name, new() { { "type", Status.ToString().ToLowerInvariant() } });

    public void GoToStore()
    {
        Track("update_goto");
        platform.OpenUrl(store.GetStoreURL());
    }

    /// <summary>Grants the update reward and completes when its screen has closed.</summary>
    public async Task ApplyRewards()
    {
        var action = new HardSoftUpdateRewardAction(settings.Config.Reward, TransactionSource.UPDATE_CLIENT);
        queue.Execute(HardSoftUpdateActionPriorities.HardSoftUpdateAction, action);
        await action.Completion;
    }

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate() => settings.Refresh(remote);

    [EventHandler(GameStateEvent.CHANGED, priority: int.MinValue)]
    void Produce(Type? currState)
    {
        if (currState == typeof(InitState) || _notified && !_isBlocked)
            return;

        if (!Device.IsNetworkReachable || !checker.Check(settings.Requirements))
            return;
        _notified = true;

        // Without a store page there is nowhere to update, and a hard prompt would lock the player out.
        if (store.HasStorePage && Status != UpdateStatus.None)
            Prompt(Status == UpdateStatus.Hard);
        else if (Version.TryParse(Storage.GetString(LAST_VERSION), out var last) && last < Current)
            ApplyRewards().Forget();
    }

    void Prompt(bool hard)
    {
        _isBlocked = hard;
        queue.Execute(
            HardSoftUpdateActionPriorities.HardSoftUpdateAction,
            new WindowDisplayAction<HardSoftUpdateModel>(CreateModel(hard))
        );
        Storage.Set(LAST_VERSION, Device.Version);
    }

    HardSoftUpdateModel CreateModel(bool hard)
    {
        var config = settings.Config;
        return new(
            hard,
            hard ? config.DescriptionHardLocaleKey : config.DescriptionSoftLocaleKey,
            config.Reward,
            settings.WindowAsset
        );
    }
}
