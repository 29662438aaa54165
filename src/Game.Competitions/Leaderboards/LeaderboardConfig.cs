using Newtonsoft.Json;

namespace Game.Competitions.Leaderboards;

/// <summary>One board: its size, its bots and its rewards by place.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class LeaderboardConfig : ILeaderboardConfig
{
    [JsonProperty]
    public string ID { get; init; } = Leaderboard.BOARD;

    [JsonProperty]
    public int Size { get; init; }

    /// <summary>Whether the player is kept off a simulated board. Configurations store this under the opposite name.</summary>
    [JsonProperty("AddPlayer")]
    public bool NoAddPlayer { get; init; }

    [JsonProperty]
    public LeaderboardRealSettings? RealSettings { get; init; }

    [JsonProperty]
    public LeaderboardBotsSettings? BotsSettings { get; init; }

    [JsonProperty, JsonConverter(typeof(JsonConverterPolymorphicList<ILeaderboardReward>))]
    public IReadOnlyList<ILeaderboardReward> Rewards { get; init; } = [];

    [JsonProperty]
    public BehaviourConfig? Behaviours { get; init; }

    public bool AddPlayer => !NoAddPlayer;

    public LeaderboardBotConfig? GetBot(int index) => BotsSettings?.GetBot(index);
}

public static class LeaderboardConfigExtensions
{
    /// <summary>Returns the first reward whose places include <paramref name="place"/>.</summary>
    public static ILeaderboardReward? GetReward(this ILeaderboardConfig config, int place) =>
        config.Rewards.FirstOrDefault(reward => reward.Places.Contains(place));

    /// <summary>Returns the board with a name, ignoring case.</summary>
    public static ILeaderboardConfig? GetBoard(this IEnumerable<ILeaderboardConfig> boards, string id) =>
        boards.FirstOrDefault(board => string.Equals(board.ID, id, StringComparison.OrdinalIgnoreCase));

    /// <summary>Returns what is wrong with a board, starting with the field's name, or <c>null</c>.</summary>
    public static string? Validate(this ILeaderboardConfig config) =>
        config switch
        {
            _ when string.IsNullOrWhiteSpace(config.ID) => "Boards: ID is empty",
            { Size: < 1 } => $"Boards[{config.ID}].Size must be at least 1",
            // All bots of a board are made in one frame.
            { Size: > Leaderboard.GLOBAL_MAX_PLACE, BotsSettings: not null } =>
                $"Boards[{config.ID}].Size must be at most {Leaderboard.GLOBAL_MAX_PLACE} with bots",
            { BotsSettings.Bots.Count: 0 } => $"Boards[{config.ID}].BotsSettings.Bots is empty",
            _ when config.BotsSettings?.Bots.Any(group => group.Target.From > group.Target.To) == true =>
                $"Boards[{config.ID}].BotsSettings.Bots: Target ends before it begins",
            _ => null,
        };
}

public sealed class LeaderboardSettings : ILeaderboardSettings
{
    public bool Real { get; init; }
    public bool Bots { get; init; }
    public bool GlobalTop { get; init; }
    public long Refresh { get; init; }
}

public sealed class LeaderboardRealSettings;

public sealed class LeaderboardBotsSettings
{
    /// <summary>Whether avatars are shuffled, with the player's own given out last.</summary>
    public bool UniqueAvatars { get; init; }
    public IReadOnlyList<LeaderboardBotConfig> Bots { get; init; } = [];

    /// <summary>Returns the group of the bot at an index. Bots beyond all groups belong to the last one.</summary>
    public LeaderboardBotConfig? GetBot(int index)
    {
        foreach (var group in Bots)
        {
            if (index < group.Amount)
                return group;
            index -= group.Amount;
        }
        return Bots.Count > 0 ? Bots[^1] : null;
    }
}

[JsonConverter(typeof(JsonConverterStringEnum))]
public enum BotType
{
    Lazy = 0,
    Calm = 1,
    Rush = 2,
}

/// <summary>A group of bots.</summary>
public sealed class LeaderboardBotConfig
{
    public BotType Type { get; init; }

    [Count]
    public int Amount { get; init; }

    /// <summary>The range of the final score of a bot that plays the whole event.</summary>
    public RangeInt Target { get; init; } = new();

    /// <summary>Scores are multiples of this.</summary>
    [Count]
    public int Step { get; init; }
}

/// <summary>Curves that map the elapsed share of an event to the share of a bot's final score.</summary>
public sealed class BehaviourConfig
{
    public IReadOnlyList<Curve> Behaviours { get; init; } = [];

    public Curve? GetBehaviour(int index) => index >= 0 && index < Behaviours.Count ? Behaviours[index] : null;
}
