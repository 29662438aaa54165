using System.Diagnostics.CodeAnalysis;
using Game.Adverts;

namespace Game.Events.LevelModes;

/// <summary>What a level needs of the game mode that started it. The level never sees the mode's model.</summary>
interface ILevelModeContext
{
    string WinScreenTemplate { get; }
    string LoseScreenTemplate { get; }
    string SettingsTemplate { get; }

    /// <summary>The module that takes the place of the level number in the HUD.</summary>
    string LevelWidgetAsset { get; }

    /// <summary>The number of revives per level that an advert can pay for, or -1 for no limit.</summary>
    int ReviveForAdLimit { get; }

    ILevelInfo? GetLevel(int levelId);

    /// <summary>Returns how often the level was started before.</summary>
    int GetLevelAttempt(int levelId);

    ILevelReward? GetLevelReward();

    /// <summary>Returns whether the player has been offered all levels and now gets them again.</summary>
    bool IsLoopActive();

    bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price);

    /// <summary>Returns the window that opens first when the player is back home.</summary>
    IMetaEventTabQueueActionProvider GetMetaEventTabQueueActionProvider();

    void OnLevelStart(int levelId);
}

/// <summary>The context of a mode with new levels every day, in which another try costs time or a payment.</summary>
interface IDayModeContext : ILevelModeContext
{
    IAdvertPlacement? RestartPlacement { get; }
    ConsumablePack RestartLevelPrice { get; }
    float RewardMultiplierForAd { get; }

    /// <summary>How often an advert can multiply a reward. Below 1 there is no limit.</summary>
    int MultiplierUseLimit { get; }

    /// <summary>Whole days since the mode was activated.</summary>
    int DaysFromStart { get; }

    /// <summary>Pays for a restart. After <c>true</c> the player has at least one life.</summary>
    Task<bool> TryGetRestartForCoins();

    /// <inheritdoc cref="TryGetRestartForCoins"/>
    Task<bool> TryGetRestartForAd();

    /// <summary>Starts the wait for the next free try.</summary>
    void SetRestartLevelTime();
}
