using Game.Core.UI;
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
    Loop loop
) : ILastChance, IDisposable
{
    public const string AnchorID = "LastChanceTooltipContent";

    [Inject]
    readonly ViewManager _views = null!;

    [Inject]
    readonly ConveyorMotor _motor = null!;

    [Inject(Optional = true)]
    readonly QMX? _qmx = null;

    [Inject(Optional = true)]
    readonly ILastChanceOfferProvider? _offers = null;

    TooltipModel? _tooltip;

    /// <summary>Identifies the running wait for a move. Clearing it ends the wait.</summary>
    object? _inputWait;

    /// <summary>Runs the last chance. Returns <c>true</c> if the loss stands.</summary>
    public async Task<bool> Activate()
    {
        if (_tooltip != null)
            return false;
        if (level.Locked == LockedValue.LoseSoft && (await WaitForInput() || _tooltip != null))
            return false;
        level.IsBlockedUserInput = true;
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

    public void InputConfirmed() => _inputWait = null;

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
        var text = level.Locked == LockedValue.LoseSoft ? "core.lose.outofmoves.notrick" : "core.lose.noslots.notrick";
        var (tooltip, content) = CreateTooltip(anchor, text);
        try
        {
            _tooltip = tooltip;
            tooltips.Show(tooltip);
            Track();
            return await content.CompletionSource.Task;
        }
        finally
        {
            if (_tooltip == tooltip)
                Deactivate();
        }
    }

    (TooltipModel, LastChanceTooltipContentInjection) CreateTooltip(SceneObject anchor, string text)
    {
        var tooltip = new TooltipModel(
            new(anchor, TooltipPosition.Above)
            {
                ArrowTarget = null,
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
        if (_offers?.GetInjection(content) is { } offer)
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
        _qmx?.LogEvent("prelose_tooltip", new() { { "reason", reason } });
    }
}
