using Game.Boosters;
using Game.Boosters.UI;
using Game.Core.UI;
using Kernel.Boosters;
using Kernel.Configs;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Game.Core;

/// <summary>Adds an offer to the tooltip of the last chance.</summary>
public interface ILastChanceOfferProvider
{
    /// <summary>Returns the module of the first offer that qualifies, or <c>null</c>.</summary>
    IUIModuleInjection? GetInjection(LastChanceTooltipContentInjection content);
}

/// <summary>Stops the conveyor before a loss and counts down, while the player can still use a booster.</summary>
public sealed class PreLoseGameController(
    LevelModel level,
    BalanceConfig balance,
    TooltipController tooltips,
    GamePlayStopWatch stopWatch,
    HelpersManager helpers,
    EventDispatcher dispatcher,
    Loop loop
) : IInitialize, IDisposable
{
    public const string AnchorID = "LastChanceTooltipContent";

    /// <summary>Fits an offer, and lies beside the board of a wide window.</summary>
    const float MaxTooltipWidth = 900;

    [Inject]
    readonly ViewManager _views = null!;

    [Inject]
    readonly ConveyorMotor _motor = null!;

    [Inject]
    readonly GameplayPicker _picker = null!;

    [Inject]
    readonly QMX _qmx = null!;

    [Inject]
    readonly ILastChanceOfferProvider _offers = null!;

    /// <summary><c>null</c> in game modes that allow all boosters.</summary>
    [Inject(Optional = true)]
    readonly IHelperAvailabilityPolicy? _policy = null;

    TooltipModel? _tooltip;

    /// <summary>Identifies the running wait for a move. Clearing it ends the wait.</summary>
    object? _inputWait;

    public void Initialize() => _picker.Activated += Deactivate;

    /// <summary>Runs the last chance. Returns <c>true</c> if the loss stands.</summary>
    public async Task<bool> Activate()
    {
        if (_picker.Active || _tooltip != null)
            return false;
        if (level.Locked == LockedValue.LoseSoft && (await WaitForInput() || _tooltip != null))
            return false;
        level.IsBlockedUserInput = true;
        dispatcher.Dispatch(new PickItemHelperEvent(PickItemHelperEvent.RESET_SELECT));
        _views.ActivateAlertMode(true, nameof(PreLoseGameController));
        _motor.SmoothStop().Forget();
        try
        {
            return await ShowTooltip();
        }
        finally
        {
            _views.ActivateAlertMode(false, nameof(PreLoseGameController));
            _motor.SmoothStart().Forget();
        }
    }

    /// <summary>Ends a soft lock's wait for a move, because the player has acted.</summary>
    public void InputConfirmed() => _inputWait = null;

    /// <summary>Ends the wait and closes the countdown without a loss.</summary>
    public void Deactivate()
    {
        InputConfirmed();
        var tooltip = _tooltip;
        _tooltip = null;
        tooltip?.Destroy();
    }

    public void Dispose() => InputConfirmed();

    /// <summary>Returns whether the player acted in time. The time begins anew after each pause.</summary>
    async Task<bool> WaitForInput()
    {
        var wait = new object();
        _inputWait = wait;
        for (var left = balance.PreLoseHiddenTime; left > 0; )
        {
            await loop.NextFrame();
            if (_inputWait != wait)
                return true;
            left = stopWatch.Paused ? balance.PreLoseHiddenTime : left - loop.Frame.Delta;
        }
        _inputWait = null;
        return false;
    }

    async Task<bool> ShowTooltip()
    {
        if (!AnchorManager.TryGetAnchor(AnchorID, out var anchor))
            return true;
        var (text, boosters) = GetAdvice();
        var buttons = boosters.Select(FindButton).OfType<CoreHelperButton>().ToList();
        var (tooltip, content) = CreateTooltip(anchor, text);
        try
        {
            buttons.ForEach(button => button.SetActiveHintMode(true));
            _tooltip = tooltip;
            tooltips.Show(tooltip);
            Track();
            return await content.CompletionSource.Task;
        }
        finally
        {
            foreach (var button in buttons.Where(button => !button.IsDestroyed))
                button.SetActiveHintMode(false);
            if (_tooltip == tooltip)
                Deactivate();
        }
    }

    /// <summary>Returns the tooltip's text and the anchors of the boosters that can rescue the level.</summary>
    (string Text, string[] Boosters) GetAdvice() =>
        level.Locked switch
        {
            LockedValue.LoseHard when level.CanRevive && IsUnlocked<StorageHelperParams>() => (
                "core.lose.noslots",
                [nameof(StorageHelperModel), nameof(ConveyorSlotHelperModel)]
            ),
            LockedValue.LoseHard when IsUnlocked<ConveyorSlotHelperParams>() => (
                "core.lose.noslots",
                [nameof(ConveyorSlotHelperModel)]
            ),
            LockedValue.LoseSoft when IsUnlocked<AutoFillHelperParams>() => (
                "core.lose.outofmoves",
                [nameof(AutoFillHelperModel)]
            ),
            LockedValue.LoseSoft => ("core.lose.outofmoves.notrick", []),
            _ => ("core.lose.noslots.notrick", []),
        };

    bool IsUnlocked<TParams>() =>
        balance.HelpersLib.TryGetValue(typeof(TParams), out var item)
        && helpers.IsHelperUnlocked(item)
        && _policy?.IsAvailable(item) != false;

    static CoreHelperButton? FindButton(string anchor) =>
        AnchorManager.GetAnchor(anchor)?.FindInParents<CoreHelperButton>();

    (TooltipModel, LastChanceTooltipContentInjection) CreateTooltip(SceneObject anchor, string text)
    {
        var tooltip = new TooltipModel(
            new(anchor, TooltipPosition.AboveOrLeft)
            {
                MaxWidth = MaxTooltipWidth,
                Timeout = -1,
                RemoveOnInput = false,
                RemoveOnWindow = false,
                UpdatePosition = true,
            }
        );
        var content = new LastChanceTooltipContentInjection(tooltip, text, balance.PreLoseLifeTime);
        tooltip.CloseCallback = () =>
        {
            tooltip.Parameters.TimeoutCompletionSource.TrySet();
            content.AbortTimer.TryCancel();
            content.CompletionSource.TrySetResult(false);
        };
        tooltip.AddContent(content);
        if (_offers.GetInjection(content) is { } offer)
            tooltip.AddContent(offer);
        return (tooltip, content);
    }

    void Track()
    {
        var reason = level.Locked switch
        {
            LockedValue.LoseHard => "conveyor_space",
            LockedValue.LoseSoft => "hardlock",
            _ => "other",
        };
        _qmx.LogEvent("prelose_tooltip", new() { { "reason", reason } });
    }
}
