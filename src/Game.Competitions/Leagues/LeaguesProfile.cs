using Game.Competitions.Tournaments;
using Newtonsoft.Json;

namespace Game.Competitions.Leagues;

/// <summary>What lasts from season to season. The league is sent to the services for matchmaking.</summary>
[JsonPolymorph]
sealed class LeaguesProfile : ProfileRecord, IProfileParameterProvider
{
    [JsonProperty("CurrentLeague"), Count]
    int _currentLeague = 1;

    [JsonProperty("GlobalTopLastSeenPositions")]
    readonly Dictionary<string, Dictionary<string, int>> _lastSeenPositions = [];

    [JsonProperty("CooldownEndTimestamp")]
    readonly Dictionary<string, long> _cooldownEnds = [];

    /// <summary>The league, from 1. Setting it raises <see cref="MaximumLeague"/> if necessary.</summary>
    public int CurrentLeague
    {
        get => _currentLeague;
        set
        {
            Set(ref _currentLeague, value);
            MaximumLeague = Math.Max(MaximumLeague, value);
        }
    }

    [JsonProperty("MaximumLeague"), Count]
    public int MaximumLeague
    {
        get;
        set => Set(ref field, value);
    } = 1;

    public IEnumerable<(string Name, object? Value)> Parameters => [("league", CurrentLeague)];

    public IReadOnlyDictionary<string, int>? GetLastSeenPositions(string board) =>
        _lastSeenPositions.GetValueOrDefault(board);

    public long GetCooldownEndTimestamp(string board) => _cooldownEnds.GetValueOrDefault(board);

    public void SaveLastSeenPositions(string board, Dictionary<string, int> positions)
    {
        _lastSeenPositions[board] = positions;
        SetDirty();
    }

    public void SetNotificationCooldown(string board, long end)
    {
        _cooldownEnds[board] = end;
        SetDirty();
    }
}

[JsonPolymorph]
sealed class LeaguesData : TournamentData
{
    /// <summary>When a better place was last announced, in local seconds.</summary>
    [JsonProperty("UpdateTooltipTimestamp")]
    public long UpdateTooltipTimestamp
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Set together with the change of league, so that a repeated attempt at the result only pays it.</summary>
    [JsonProperty("Outcome")]
    public SeasonOutcome? Outcome
    {
        get;
        set => Set(ref field, value);
    }
}

/// <param name="League">The league in which the season was played.</param>
/// <param name="PromotionPayload">Set only if <paramref name="EnsuingLeague"/> is reached for the first time.</param>
sealed record SeasonOutcome(
    int Place,
    int Score,
    int League,
    int EnsuingLeague,
    string PlacePayload,
    string? PromotionPayload
);
