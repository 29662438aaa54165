namespace Core.Rewards;

/// <summary>
/// Grants rewards: stores them as pending, shows them, and then applies them. A reward whose flow did not finish is
/// offered again at the next change of game state, also after a restart.
/// </summary>
public sealed class RewardManager(
    IProfileManager profiles,
    ItemManager items,
    WindowManager windows,
    IActionQueue queue,
    Loop loop
)
{
    /// <summary>Models stored before the profile was loaded.</summary>
    readonly List<RewardModel> _rewards = [];
    bool _initialized;

    RewardProfile Profile => profiles.Get<RewardProfile>();

    /// <summary>Saves the model's rewards as pending.</summary>
    public void Store(RewardModel model)
    {
        if (!_initialized)
        {
            _rewards.Add(model);
            return;
        }
        foreach (var reward in model.Rewards)
            Profile.Add(reward, model.Source);
    }

    /// <summary>Withdraws the model's pending rewards.</summary>
    public void Remove(RewardModel model)
    {
        if (!_initialized)
        {
            _rewards.Remove(model);
            return;
        }
        foreach (var reward in model.Rewards)
            Profile.Remove(reward.ID);
    }

    /// <summary>
    /// Applies stored rewards without a window, as soon as the context's animation source has completed.
    /// </summary>
    public void Apply(RewardModel model) => Run(model, null).Forget();

    /// <summary>Shows stored rewards and applies them when the window starts to hide.</summary>
    /// <returns>The screen model. It is destroyed, which cancels its stages, if it is not shown.</returns>
    public T Apply<T>(RewardModel model, T screenModel)
        where T : RewardScreenModel
    {
        Run(model, screenModel).Forget();
        return screenModel;
    }

    public void StoreAndApply(RewardModel model)
    {
        Store(model);
        Apply(model);
    }

    /// <inheritdoc cref="Apply{T}"/>
    public T StoreAndApply<T>(RewardModel model, T screenModel)
        where T : RewardScreenModel
    {
        Store(model);
        return Apply(model, screenModel);
    }

    /// <summary>Shows and applies rewards without reading or changing the pending records.</summary>
    /// <returns>The window's life cycle, or <c>null</c> if nothing was shown.</returns>
    public async Task<IUILifecycle?> ForceApply<T>(RewardModel model, T? screenModel)
        where T : RewardScreenModel
    {
        await loop.Until(() => _initialized);
        if (model.Context.AnimationSource is { } gate)
            await gate;
        var window = Show(screenModel);
        if (window != null)
            await window.HideInitiation;
        foreach (var reward in model.Rewards)
        {
            var (payable, unknown) = reward.Split(IsRegistered);
            if (!unknown.IsEmpty)
                Log.Warning($"[Reward] {reward.ID}-{model.Source} has unregistered items, which are not granted");
            Pay(payable, model);
        }
        return window;
    }

    async Task Run(RewardModel model, RewardScreenModel? screenModel)
    {
        IUILifecycle? window = null;
        try
        {
            await loop.Until(() => _initialized);
            if (model.Rewards.FirstOrDefault(reward => !Profile.Has(reward.ID)) is { } missing)
            {
                Log.Warning($"[Reward] {missing.ID}-{model.Source} isn't found in profile!");
                return;
            }
            if (model.Context.AnimationSource is { } gate)
                await gate;
            window = Show(screenModel);
            // The stage is awaited directly, so that the items leave while the window's cells are still anchors.
            if (window != null)
                await window.HideInitiation;
            foreach (var reward in model.Rewards)
                Settle(reward, model);
        }
        finally
        {
            if (window == null)
                screenModel?.Destroy();
        }
    }

    RewardScreenModel? Show(RewardScreenModel? screenModel) =>
        screenModel?.HasVisibleReward() == true ? windows.Show(screenModel) : null;

    /// <summary>Pays a reward if it is still pending. Items that are not registered stay pending.</summary>
    void Settle(Reward reward, RewardModel model)
    {
        var (payable, unknown) = reward.Split(IsRegistered);
        // Removing the record decides which of two flows pays.
        if (payable.IsEmpty || !Profile.Remove(reward.ID))
            return;
        Profile.Add(unknown, model.Source);
        Pay(payable, model);
    }

    void Pay(Reward reward, RewardModel model)
    {
        var payload = reward.Payload ?? PayloadGenerator.Generate();
        if (!items.Apply(new(payload, reward.Type, reward.Packs, model.Source, model.Context)))
            Log.Error(
                $"[Reward] The transaction of {payload}-{model.Source} was refused: {string.Join(", ", reward.Packs)}"
            );
    }

    bool IsRegistered(IPack pack) => items.IsRegistered(pack.Reference);

    [EventHandler(ProfileEventSignal.LOADED)]
    void Initialize()
    {
        _initialized = true;
        _rewards.ForEach(Store);
        _rewards.Clear();
        Profile.Cleanup();
    }

    [EventHandler(ApplicationEventSignal.RESTART)]
    void OnApplicationRestart() => _rewards.Clear();

    /// <summary>Queues one window per source for the pending rewards that can be paid in this state.</summary>
    [EventHandler(GameStateEvent.CHANGED, priority: -1)]
    void Produce(Type? currState)
    {
        if (!_initialized)
            return;
        SplitMixedRewards();
        var groups = Profile
            .Records.Where(record => CanRestore(record.Reward, currState))
            .GroupBy(record => record.Source ?? "", record => record.Reward);
        foreach (var group in groups.ToList())
            queue.Enqueue(RewardsActionPriorities.RestoreRewards, new RewardsQueueAction(new(group, group.Key)));
    }

    void SplitMixedRewards()
    {
        foreach (var record in Profile.Records.ToArray())
        {
            var (payable, unknown) = record.Reward.Split(IsRegistered);
            if (payable.IsEmpty || unknown.IsEmpty)
                continue;
            Profile.Remove(record.Reward.ID);
            Profile.Add(payable, record.Source);
            Profile.Add(unknown, record.Source);
        }
    }

    bool CanRestore(Reward reward, Type? state) =>
        (string.IsNullOrWhiteSpace(reward.State) || reward.State == state?.Name)
        && !reward.IsEmpty
        && reward.Entries.All(entry => entry.Pack is { } pack && IsRegistered(pack));
}
