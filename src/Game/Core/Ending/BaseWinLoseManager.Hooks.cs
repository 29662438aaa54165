using System.Diagnostics.CodeAnalysis;
using Game.Adverts;
using Game.Core.UI;
using Kernel.Level;

namespace Game.Core;

// The steps that a game mode can replace. The flows call them.
public abstract partial class BaseWinLoseManager
{
    protected const string TryAgainSource = "try_again";

    [Inject]
    readonly List<IInjectionProvider> _providers = [];

    [Inject]
    readonly IAdvertManager _adverts = null!;

    [Inject]
    readonly IActionQueue _queue = null!;

    [Inject]
    readonly SeamlessCoreTransitionManager _seamless = null!;

    protected internal virtual string ContinueWithoutWinScreenSource => WinFlow.ScreenSource;
    protected virtual string RewardWinSource => TransactionSource.LEVEL_WIN;

    /// <summary>The level that the result screens name, counted from 0.</summary>
    protected virtual int ScreenLevel => LevelModel.LevelID - 1;

    protected virtual string? LoseScreenTemplate => null;

    /// <summary>Returns whether the next level follows without a screen. Called before the progression moves.</summary>
    protected internal virtual bool ShouldContinueWithoutWinScreen() => false;

    protected internal virtual Task ContinueWithoutWinScreen(string source) => _seamless.TransitionToNextLevel(source);

    /// <param name="rewardModel">What is paid.</param>
    /// <param name="displayedReward">What the win screen shows first.</param>
    protected internal virtual void GetLevelReward(out RewardModel rewardModel, out Reward displayedReward)
    {
        displayedReward = LevelModel.LevelReward?.Reward ?? new();
        rewardModel = new(TransactionType.Game, PayloadGenerator.Generate(), displayedReward, RewardWinSource);
    }

    /// <summary>Shows the reward, which is already paid. Returns whether the player chose the next level.</summary>
    protected internal abstract Task<bool> ShowWinScreen(RewardModel rewardModel, Reward displayedReward);

    /// <summary>Returns whether the loss stands after the player's last chance. A bomb gives none.</summary>
    protected internal virtual Task<bool> ResolveLoseContinueFlow(LoseReasonType reason) =>
        reason == LoseReasonType.Bomb ? Task.FromResult(true) : PreLoseGameController.Activate();

    /// <summary>Returns whether this loss has a free revive.</summary>
    protected internal virtual bool TryUpdateForFreeRevives(LoseReasonType reason) => false;

    /// <summary>Returns whether a revive is offered for an advert.</summary>
    protected internal abstract bool HasReviveForAdd();

    /// <param name="reviveCount">The revives already used in this level.</param>
    protected internal abstract bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price);

    /// <summary>Returns the modules that show what the player will lose.</summary>
    protected internal virtual IReadOnlyList<IUIModuleInjection> GetLoseInjections() => [.. Collect(LoseRoots.Modules)];

    /// <summary>Returns the modules that take over the window. Only the first is shown.</summary>
    protected internal virtual IReadOnlyList<IUIModuleInjection> GetLoseStateInjections() =>
        [.. Collect(LoseRoots.State).OrderBy(injection => injection.Order)];

    protected internal virtual IReadOnlyList<IUIModuleInjection> GetLoseForceRetryInjections() =>
        [.. Collect(LoseRoots.ForceRetry).OrderBy(injection => injection.Order)];

    /// <summary>Shows the lose window and returns the player's choice.</summary>
    protected internal virtual Task<LoseWindowResultData> ShowLoseWindow(
        LoseReasonType loseReason,
        ConsumablePack? revivePrice = null,
        bool reviveForAdd = false,
        int revivePower = 0,
        bool hasFreeRevives = false,
        IReadOnlyList<IUIModuleInjection>? injections = null,
        bool customState = false
    )
    {
        var window = new LoseWindowModel(
            ScreenLevel,
            revivePrice,
            loseReason,
            LevelModel.Difficulty,
            injections,
            reviveForAdd,
            revivePower,
            hasFreeRevives,
            customState,
            LoseScreenTemplate
        );
        return WindowManager.Show(window).Result.Task;
    }

    /// <summary>Restarts if a life is left. Returns <c>false</c> to show the lose window again.</summary>
    protected internal virtual async Task<bool> ResolveRestart(LoseWindowResultData loseData)
    {
        LivesManager.ForfeitLives();
        var source = GetRestartSource(loseData);
        if (LivesManager.HasLives())
        {
            await ResolveRetry(source);
            return true;
        }
        await RefillLivesLoop(source);
        return false;
    }

    /// <summary>Acts on the answer to the offer of another try. Returns whether to offer it again.</summary>
    protected internal virtual async Task<bool> OnResolveForceExit(LoseWindowResultData loseData)
    {
        if (loseData.Result == LoseWindowResult.Restart && !LivesManager.HasLives())
        {
            await RefillLivesLoop(TryAgainSource);
            return true;
        }
        await (
            loseData.Result == LoseWindowResult.Restart ? ResolveRetry(TryAgainSource) : ResolveExit(LevelStatus.Loss)
        );
        return false;
    }

    protected internal virtual Task ResolveExit(LevelStatus status) => _leave.Leave(status, "");

    protected internal virtual Task ResolveRetry(string source) => _leave.Leave(LevelStatus.Retry, source);

    /// <summary>Shows the placement's advert if it is ready. A failure is logged and the flow goes on.</summary>
    protected internal virtual Task TryShowInterstitial(string placementID) =>
        _adverts.TryShowInterstitial(placementID, _queue);

    protected static string GetRestartSource(LoseWindowResultData loseData) =>
        loseData.Result == LoseWindowResult.RestartLink ? "try_again_link" : TryAgainSource;

    /// <summary>Offers lives until the player has some or declines.</summary>
    protected virtual Task RefillLivesLoop(string source) => _loss.RefillLives(source);

    IEnumerable<IUIModuleInjection> Collect(string context) =>
        _providers.SelectMany(provider => provider.GetInjections(context));
}
