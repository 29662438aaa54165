using Kernel.Configs;
using Kernel.Level;

namespace Kernel.Session;

/// <summary>Applies the speed the player chose, or the fast mode of a level that can no longer be lost.</summary>
public sealed class GameSpeedManager(
    LevelModel level,
    BalanceConfig balance,
    IProgressionManager progression,
    IProfileManager profile,
    EventDispatcher dispatcher
) : IGameplaySpeedModifier
{
    public const float SPEED_X1 = 1,
        SPEED_X2 = 2,
        SPEED_X3 = 3,
        SPEED_X4 = 4;
    public const float FAST_MODE_SPEED = SPEED_X3;

    const string Key = "GameSpeedManager",
        UsedKey = "GameSpeedManager.UseSpeedUp";

    static readonly float[] DefaultSpeeds = [SPEED_X1, SPEED_X2, SPEED_X3],
        BeginnerSpeeds = [SPEED_X2, SPEED_X3, SPEED_X4];

    [Inject]
    readonly QMX _qmx = null!;

    /// <summary>Raised with the speed index to display.</summary>
    public event Action<int>? OnGameSpeedChanged;

    public int SpeedIdx { get; private set; }
    public bool IsActive => SpeedModifier > 1;
    public float SpeedModifier => level.FastMode ? FAST_MODE_SPEED : Speeds[SpeedIdx];

    float[] Speeds => progression.GlobalLevelID < balance.FtueSpeedLevels ? BeginnerSpeeds : DefaultSpeeds;
    StorageProfile Storage => profile.Get<StorageProfile>();

    /// <summary>Switches to the next speed, wrapping around after the last.</summary>
    public void ChangeSpeed()
    {
        if (level.FastMode)
            return;
        SpeedIdx = (SpeedIdx + 1) % Speeds.Length;
        Storage.Set(Key, SpeedIdx);
        Storage.Set(UsedKey, true);
        OnGameSpeedChanged?.Invoke(SpeedIdx);
        dispatcher.Dispatch(new SignalEvent(GameSpeedEvent.SPEED_CHANGED));
        _qmx.LogEvent(SpeedIdx > 0 ? "speedup_on" : "speedup_off", new() { { "speed", SpeedIdx + 1 } });
    }

    [Inject]
    void Begin()
    {
        SpeedIdx = Math.Clamp(Storage.GetInt(Key), 0, DefaultSpeeds.Length - 1);
        level.OnFastModeChanged += isOn => OnGameSpeedChanged?.Invoke(isOn ? DefaultSpeeds.Length - 1 : SpeedIdx);
    }
}

public static class GameSpeedEvent
{
    public const string SPEED_CHANGED = "GameSpeedEvent.SPEED_CHANGED";
}

/// <summary>Applies the conveyor speed set in the level file.</summary>
public sealed class GameplayConveyorSpeedModifier(LevelModel level) : IGameplaySpeedModifier
{
    public bool IsActive => true;
    public float SpeedModifier => level.LevelData.ConveyorSpeed < 0.01f ? 1 : level.LevelData.ConveyorSpeed;
}
