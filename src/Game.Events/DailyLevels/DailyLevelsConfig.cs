using Game.Competitions.Leaderboards;
using Game.Events.LevelModes;
using Kernel.Configs;
using Newtonsoft.Json;

namespace Game.Events.DailyLevels;

sealed class DailyLevelsConfig : DayModeConfig
{
    [JsonProperty]
    public override List<DailyLevelConfig> Levels { get; } = [];

    [JsonProperty]
    public override DailyLevelsGameplayBalance GameplayBalance { get; } = new();

    [JsonProperty]
    public DailyLevelsBalance Balance { get; } = new();

    [JsonProperty]
    public override DailyLevelsVisual Visual { get; } = new();
    public override Type ModelType => typeof(DailyLevelsModel);

    public DailyLevelConfig GetLevel(int index) => Levels[Clamp(index)];

    public override string? Validate() =>
        base.Validate()
        ?? (Levels.Exists(level => level.Time < 1) ? "Levels: Time must be at least 1" : Balance.Validate());
}

sealed class DailyLevelConfig : ModeLevelConfig
{
    /// <summary>The target time in seconds. The times of the bots are percentages of it.</summary>
    [JsonProperty]
    public int Time { get; init; }
}

[JsonPolymorph]
sealed class DailyLevelsGameplayBalance : DayModeBalance
{
    /// <summary>The reward for a win when the player already has a time.</summary>
    public LevelReward? BaseLevelCompleteReward { get; init; }

    /// <summary>The reward for the day's first win.</summary>
    public LevelReward? LevelCompleteInTimeReward { get; init; }
    public override float RewardMultiplierForAd { get; init; } = 2;
}

[JsonPolymorph]
sealed class DailyLevelsBalance
{
    public DailyLevelsLeaderboardSettings LeaderboardSettings { get; } = new();

    /// <summary>A bot group's target and step are in percent of the level's target time.</summary>
    [JsonConverter(typeof(JsonConverterPolymorphicList<ILeaderboardConfig>))]
    public IReadOnlyList<ILeaderboardConfig> Boards { get; init; } = [];

    public string? Validate() =>
        Boards.GetBoard(Leaderboard.BOARD)?.BotsSettings == null
            ? $"Boards has no board \"{Leaderboard.BOARD}\" with bots"
        : Boards.Any(board => board.BotsSettings?.Bots.Any(group => group.Step < 1) == true)
            ? "Boards: a bot group's Step must be at least 1"
        : Boards.Select(board => board.Validate()).FirstOrDefault(fault => fault != null);
}

sealed class DailyLevelsLeaderboardSettings : ILeaderboardSettings
{
    public bool Real => false;
    public bool Bots => true;
    public bool GlobalTop => false;
    public long Refresh { get; init; }

    /// <summary>A bot's first time, in percent of its final one.</summary>
    public RangeInt FirstTimePercent { get; init; } = new(140, 160);
    public Reward? FirstPlaceBonusReward { get; init; }
}

[JsonPolymorph]
sealed class DailyLevelsPlaceReward : ILeaderboardReward
{
    public RangeInt Places { get; init; } = new();
    public Reward? Reward { get; init; }
    AssetReference? ILeaderboardReward.IconReference => null;
    AssetReference? ILeaderboardReward.ViewReference => null;
}

[JsonPolymorph]
sealed class DailyLevelsVisual : DayModeVisual
{
    public DailyLevelsVisual()
    {
        Widget = nameof(DailyLevelsWidget);
        Main = nameof(DailyLevelsMainWindow);
        Start = nameof(DailyLevelsStartWindow);
        Info = nameof(DailyLevelsInfoWindow);
        ResultScreen = nameof(DailyLevelsResultScreen);
        LevelWidgetAsset = nameof(LevelTimerView);
        WinScreen = nameof(DailyLevelsWinScreen);
        LoseScreen = nameof(DailyLevelsLoseScreen);
    }

    /// <summary>The window that ends a day on which the player's place earns nothing.</summary>
    [Names(typeof(Component))]
    public string LoseWindow { get; init; } = nameof(DailyLevelsLoseWindow);

    /// <summary>The player's row on the win screen.</summary>
    [Names(typeof(Component))]
    public string Placeholder { get; init; } = nameof(DailyLevelsPlaceholderView);
}
