namespace Game.Boosters;

/// <summary>Counts the boosters used in the current level.</summary>
public sealed class HelpersStatistics : IGameplayReadyHandler
{
    readonly Dictionary<string, int> _usageStatistics = [];

    [Inject]
    readonly HelpersConfig _config = null!;

    /// <summary><c>null</c> in game modes that allow all boosters.</summary>
    [Inject(Optional = true)]
    readonly IHelperAvailabilityPolicy? _policy = null;

    /// <summary>The uses by analytics name, including the available boosters that were not used.</summary>
    public IReadOnlyDictionary<string, int> UsageStatistics => _usageStatistics;

    public int HelpersUsedCount => _usageStatistics.Values.Sum();

    [Inject]
    public void StartLevel()
    {
        _usageStatistics.Clear();
        foreach (var helper in _config.Helpers.Where(helper => _policy?.IsAvailable(helper.Item) ?? true))
            _usageStatistics[helper.AnalyticsName] = 0;
    }

    public void EndLevel() => StartLevel();

    public void TrackHelperUsage(HelperConfig helper)
    {
        if (_usageStatistics.TryAdd(helper.AnalyticsName, 0))
            Log.Error($"[HelpersTracker] Helper {helper.AnalyticsName} is not registered in HelpersConfig!");
        _usageStatistics[helper.AnalyticsName]++;
    }

    void IGameplayReadyHandler.OnGameplayReady(GameParams? gameParams) => StartLevel();
}
