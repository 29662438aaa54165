using Game.Adverts;
using Game.Core;
using Game.Progression;
using Newtonsoft.Json;

namespace Game.Score;

[JsonPolymorph]
public sealed class GameplayScoreConfig : ScoreConfig
{
    /// <summary>The points per won level.</summary>
    [JsonProperty("Amount")]
    public int Amount { get; init; }

    /// <summary>The points per watched advert of <see cref="AdWinMultiplierPlacement"/>.</summary>
    [JsonProperty("AdAmount")]
    public int AdAmount { get; init; }

    [JsonProperty("AdWinMultiplierPlacement")]
    public string? AdWinMultiplierPlacement { get; init; }

    public override Type RecordType => typeof(GameplayScoreRecord);
    public override Type StrategyType => typeof(GameplayScoreStrategy);
}

[JsonPolymorph]
public sealed class GameplayScoreRecord(string id) : ScoreRecord(id);

/// <summary>Pays a fixed number of points for each won level of the progression. Other modes earn nothing.</summary>
public sealed class GameplayScoreStrategy(GameplayScoreConfig config, GameplayScoreRecord record)
    : ScoreStrategy<GameplayScoreConfig, GameplayScoreRecord>(config, record)
{
    [Inject]
    readonly IGameStateHolder _states = null!;

    public override bool IsActive => _states.CurrState == typeof(CoreState);
    public override int Amount => Config.Amount;
    public int AdAmount => Config.AdAmount;

    [EventHandler(ProgressionEvent.PUBLISH)]
    void OnLevelComplete(ProgressionEvent e)
    {
        if (e.WinStreak > 0)
            Collect(Amount, "gameplay_score_strategy");
    }

    [EventHandler(AdvertEvent.SUCCESS)]
    void OnAdMultiplier(AdvertEvent e)
    {
        if (Config.AdWinMultiplierPlacement is { Length: > 0 } placement && placement == e.AdvertPlacement)
            Collect(AdAmount, placement);
    }
}
