using System.ComponentModel.DataAnnotations;
using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Events.CoinStreak;

sealed class CoinStreakConfig : DayFeatureConfig
{
    [JsonProperty("GameplayBalance")]
    public CoinStreakGameplayBalance GameplayBalance { get; init; } = new();

    [JsonProperty("Visual")]
    public CoinStreakVisual Visual { get; init; } = new();

    /// <summary>The widget's template, or empty for none.</summary>
    [JsonProperty("Widget"), Names(typeof(Component))]
    public AssetReference Widget { get; init; } = new(null);

    [JsonProperty("WidgetRoot"), Names(typeof(HomeRoots))]
    public string WidgetRoot { get; init; } = HomeRoots.PlayLeft;

    /// <summary>The start window's template, or empty for none.</summary>
    [JsonProperty("StartWindow"), Names(typeof(Component))]
    public AssetReference StartWindow { get; init; } = new(null);

    public override Type ModelType => typeof(CoinStreakModel);
}

[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
sealed class CoinStreakGameplayBalance
{
    /// <summary>The steps, in ascending order of their streaks.</summary>
    [JsonProperty("Multipliers")]
    public IReadOnlyList<StreakMultiplier> Multipliers { get; init; } = [];

    /// <summary>The items of a level's reward that are multiplied.</summary>
    [JsonProperty("AllowedRewards")]
    public IReadOnlyList<ItemReference> AllowedRewards { get; init; } = [];
}

/// <summary>The factor that applies from a number of wins in a row.</summary>
readonly record struct StreakMultiplier([property: Count] int Streak, [property: Range(0.0, 1000.0)] float Multiplier)
{
    /// <summary>Compares two factors with a relative tolerance of one millionth.</summary>
    public static bool AreEqual(float a, float b) =>
        Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}

[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
sealed class CoinStreakVisual
{
    [JsonProperty("Injections")]
    public InjectionSettings? Injections { get; init; }
}

[ECSupertype("ExtendedCoinStreak")]
sealed class ExtendedCoinStreakConfig : ExtendedFeatureConfig<ExtendedCoinStreakProfile, ExtendedCoinStreakRecord>
{
    [JsonProperty("CoinStreakConfig")]
    public CoinStreakConfig? CoinStreakConfig { get; init; }

    public override FeatureConfig? Feature => CoinStreakConfig;
}
