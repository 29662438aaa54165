using Kernel.Level;

namespace Game.Core.UI;

public enum LoseWindowResult
{
    Revive = 0,
    ReviveForAd = 1,
    NoMoney = 2,
    Restart = 3,
    RestartLink = 4,
    LoseProgress = 5,
    Exit = 6,
}

public class LoseWindowResultData(LoseWindowResult result)
{
    public LoseWindowResult Result => result;
}

public abstract class BaseLoseWindowModel(string? template = null) : WindowModel(template)
{
    /// <summary>Completes with the player's choice. It is cancelled if the window ends without one.</summary>
    public TaskCompletionSource<LoseWindowResultData> Result { get; } = new();

    protected override void OnDispose() => Result.TrySetCanceled();
}

/// <param name="level">The zero-based id of the lost level.</param>
/// <param name="isCustomState">Whether a feature's module replaces the window's own explanation.</param>
public class LoseWindowModel(
    int level,
    ConsumablePack? revivePrice,
    LoseReasonType loseReason,
    Difficulty difficulty,
    IReadOnlyList<IUIModuleInjection>? injections = null,
    bool reviveForAdAvailable = false,
    int revivePower = 1,
    bool hasFreeRevive = false,
    bool isCustomState = false,
    string? template = null
) : BaseLoseWindowModel(template)
{
    public int Level => level;
    public ConsumablePack? RevivePrice => revivePrice;
    public LoseReasonType LoseReason => loseReason;
    public Difficulty Difficulty => difficulty;
    public IReadOnlyList<IUIModuleInjection> Injections => injections ?? [];
    public bool ReviveForAdAvailable => reviveForAdAvailable;
    public int RevivePower => revivePower;
    public bool HasFreeRevive => hasFreeRevive;
    public bool IsCustomState => isCustomState;

    /// <summary>Whether the window offers a revive at all.</summary>
    public bool CanRevive => loseReason is not (LoseReasonType.NoRevive or LoseReasonType.ForceRetry);
}
