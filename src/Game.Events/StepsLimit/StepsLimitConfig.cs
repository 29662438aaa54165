using Game.Events.LevelModes;
using Kernel.Configs;
using Newtonsoft.Json;

namespace Game.Events.StepsLimit;

sealed class StepsLimitConfig : DayModeConfig
{
    /// <inheritdoc cref="IStepsLimitModelContext.ReviveSteps"/>
    [JsonProperty]
    public int ReviveSteps { get; init; } = 20;

    [JsonProperty]
    public int LevelsPerDay { get; init; } = 3;

    /// <summary>All levels, one day's group after the other.</summary>
    [JsonProperty]
    public override List<StepsLimitLevelConfig> Levels { get; } = [];

    [JsonProperty]
    public override StepsLimitGameplayBalance GameplayBalance { get; } = new();

    /// <summary>The reward for winning a whole group.</summary>
    [JsonProperty]
    public Reward Reward { get; init; } = new();

    [JsonProperty]
    public override StepsLimitVisual Visual { get; } = new();
    public override Type ModelType => typeof(StepsLimitModel);

    public StepsLimitLevelConfig GetLevel(int index) => Levels[Clamp(index)];

    public override string? Validate() =>
        base.Validate()
        ?? (
            LevelsPerDay < 1 ? "LevelsPerDay must be at least 1"
            : TotalLevels < LevelsPerDay ? "Levels has fewer entries than LevelsPerDay"
            : ReviveSteps < 0 ? "ReviveSteps is negative"
            : null
        );
}

sealed class StepsLimitLevelConfig : ModeLevelConfig, IStepsLevelInfo
{
    [JsonProperty]
    public int Steps { get; init; }

    /// <summary>"Small", "Medium" or "Large".</summary>
    [JsonProperty]
    public string Size { get; init; } = "";
}

[JsonPolymorph]
sealed class StepsLimitGameplayBalance : DayModeBalance
{
    public LevelReward? LevelCompleteReward { get; init; }
}

[JsonPolymorph]
sealed class StepsLimitVisual : DayModeVisual
{
    public StepsLimitVisual()
    {
        Widget = nameof(StepsLimitWidget);
        Main = nameof(StepsLimitMainWindow);
        Start = nameof(StepsLimitStartWindow);
        Info = nameof(StepsLimitInfoWindow);
        ResultScreen = nameof(StepsLimitResultScreen);
        LevelWidgetAsset = nameof(LevelStepsView);
        WinScreen = nameof(StepsLimitWinScreen);
        LoseScreen = nameof(StepsLimitLoseScreen);
    }

    [Names(typeof(Component))]
    public string FinishWindow { get; init; } = nameof(StepsLimitFinishWindow);

    /// <inheritdoc cref="IStepsLimitModelContext.StepEffect"/>
    [Names(typeof(Component))]
    public string StepEffect { get; init; } = nameof(StepsEffectView);
}
