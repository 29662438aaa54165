using System.Diagnostics.CodeAnalysis;
using Game.Bank;
using Game.Core.UI;
using Game.Lives;
using Kernel.Level;

namespace Game.Core;

public abstract partial class BaseWinLoseManager
{
    protected const string TryAgainSource = "try_again";

    /// <summary>Whether an exit or a restart is waiting for the player's answer.</summary>
    bool _isAsking;

    public Task Exit(string source) =>
        AskOnce(async () =>
        {
            var question = new AlertWindowModel("settings.confirmation.header.exit", injection: new LivesForfeit())
            {
                Confirm = "quit.btn.no",
                ConfirmResult = AlertResult.Failure,
                Decline = "settings.confirmation.btn.exit",
                DeclineResult = AlertResult.Success,
            };
            if (await ConfirmForfeit(question))
                await CompleteExit(source);
        });

    public virtual Task Retry(string source) =>
        AskOnce(async () =>
        {
            var question = new AlertWindowModel("settings.confirmation.header.retry", injection: new LivesForfeit())
            {
                Confirm = "settings.confirmation.btn.retry",
            };
            if (!await ConfirmForfeit(question))
                return;
            if (LivesManager.HasLives())
                await CompleteRetry(source);
            else
                await RefillAndRetry(source);
        });

    /// <summary>Returns whether this loss has a free revive.</summary>
    protected virtual bool TryUpdateForFreeRevives(LoseReasonType reason) => false;

    /// <summary>Returns whether a revive is offered for an advert.</summary>
    protected abstract bool HasReviveForAdd();

    /// <param name="reviveCount">The revives already used in this level.</param>
    protected abstract bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price);

    protected abstract Task<LoseWindowResultData> ShowLoseWindow(
        LoseReasonType loseReason,
        ConsumablePack? revivePrice,
        bool reviveForAdd,
        int revivePower,
        bool hasFreeRevives,
        IReadOnlyList<IUIModuleInjection> injections,
        bool customState
    );

    /// <summary>Returns the modules that show what the player will lose.</summary>
    protected virtual IReadOnlyList<IUIModuleInjection> GetLoseInjections() => [.. Collect(LoseRoots.Modules)];

    /// <summary>Returns the modules that take over the window. Only the first is shown.</summary>
    protected virtual IReadOnlyList<IUIModuleInjection> GetLoseStateInjections() =>
        [.. Collect(LoseRoots.State).OrderBy(injection => injection.Order)];

    protected virtual IReadOnlyList<IUIModuleInjection> GetLoseForceRetryInjections() =>
        [.. Collect(LoseRoots.ForceRetry).OrderBy(injection => injection.Order)];

    /// <summary>Offers a revive, then warns of what will be lost. Returns <c>false</c> after a revive.</summary>
    protected async Task<bool> ResolveLose(LoseReasonType loseReason, bool hasFreeRevive)
    {
        var reviveForAd = HasReviveForAdd();
        if (!TryGetRevivePrice(LevelModel.Revives, out var price))
            loseReason = LoseReasonType.NoRevive;
        foreach (var (reason, modules, isCustom) in GetLoseSteps(loseReason))
        {
            var isDeclined = false;
            while (!isDeclined)
            {
                var answer = await ShowLoseWindow(
                    reason,
                    price,
                    reviveForAd,
                    revivePower: 1,
                    hasFreeRevive,
                    modules,
                    isCustom
                );
                switch (answer.Result)
                {
                    case LoseWindowResult.Revive or LoseWindowResult.ReviveForAd:
                        Revive();
                        return false;
                    case LoseWindowResult.NoMoney:
                        await OfferCoins();
                        break;
                    case LoseWindowResult.Restart or LoseWindowResult.RestartLink:
                        if (await ResolveRestart(answer))
                            return true;
                        break;
                    default:
                        isDeclined = true;
                        break;
                }
            }
        }
        (loseReason == LoseReasonType.NoRevive ? ResolveExit(LevelStatus.Loss) : ResolveForceExit()).Forget();
        return true;
    }

    /// <summary>
    /// Returns what the lose window shows, one step for each time the player declines: the loss, the module that takes
    /// over the window, and all other modules.
    /// </summary>
    IEnumerable<(LoseReasonType Reason, IReadOnlyList<IUIModuleInjection> Modules, bool IsCustom)> GetLoseSteps(
        LoseReasonType loseReason
    )
    {
        var modules = GetLoseInjections();
        // What stands at the window's foot, such as an offer, is nothing that the player could lose.
        var stakes = modules.Where(module => module.RootID != LoseRoots.Bottom).ToList();
        var state = GetLoseStateInjections() is [var first, ..] ? first : null;
        yield return (loseReason, modules, false);
        if (loseReason == LoseReasonType.NoRevive)
            yield break;
        if (state != null)
            yield return (LoseReasonType.LoseProgress, [state], true);
        var isOnlyState = stakes is [var only] && only.GetType() == state?.GetType();
        if (!isOnlyState && (stakes.Count > 0 || state != null))
            yield return (LoseReasonType.LoseProgress, modules, false);
    }

    /// <summary>Restarts if a life is left. Returns <c>false</c> to show the lose window again.</summary>
    protected virtual async Task<bool> ResolveRestart(LoseWindowResultData loseData)
    {
        LivesManager.ForfeitLives();
        var source = loseData.Result == LoseWindowResult.RestartLink ? "try_again_link" : TryAgainSource;
        if (LivesManager.HasLives())
        {
            ResolveRetry(source).Forget();
            return true;
        }
        await RefillLivesLoop(source);
        return false;
    }

    /// <summary>Offers lives until the player has some or declines.</summary>
    protected virtual async Task RefillLivesLoop(string source)
    {
        while (!LivesManager.HasLives() && await AskForLives(source) == LivesRestoreResult.Failure)
            await OfferCoins(source);
    }

    /// <summary>Takes the life and offers only another try.</summary>
    protected async Task ResolveForceExit()
    {
        LivesManager.ForfeitLives();
        var isAnswered = await Survive(async () =>
        {
            while (await OnResolveForceExit(await Show())) { }
        });
        if (!isAnswered)
            await ResolveExit(LevelStatus.Loss);

        Task<LoseWindowResultData> Show() =>
            ShowLoseWindow(LoseReasonType.ForceRetry, null, false, 0, false, GetLoseForceRetryInjections(), false);
    }

    /// <summary>Acts on the answer to the offer of another try. Returns whether to offer it again.</summary>
    protected virtual async Task<bool> OnResolveForceExit(LoseWindowResultData loseData)
    {
        if (loseData.Result == LoseWindowResult.Restart && !LivesManager.HasLives())
        {
            await RefillLivesLoop(TryAgainSource);
            return true;
        }
        (
            loseData.Result == LoseWindowResult.Restart ? ResolveRetry(TryAgainSource) : ResolveExit(LevelStatus.Loss)
        ).Forget();
        return false;
    }

    protected virtual Task ResolveExit(LevelStatus status)
    {
        GameplayProgression?.LevelExit();
        return Leave(status, "");
    }

    protected virtual Task ResolveRetry(string source)
    {
        GameplayProgression?.LevelRetry();
        return Leave(LevelStatus.Retry, source);
    }

    async Task Leave(LevelStatus status, string source)
    {
        LivesManager.ForfeitLives();
        RecordLoss(); // The next state's switch clears the level's analytics and listeners.
        await TryShowInterstitial(Interstitials[status]);
        if (!IsLeaving)
            GameplayGateway.Enter(status, source).Forget();
    }

    async Task CompleteLoss(LoseReasonType reason, string? source)
    {
        _recordLoss = () =>
        {
            GameplayProgression?.LevelLose();
            Track("loss", source);
        };
        var isFinal = false;
        var hasFreeRevive = TryUpdateForFreeRevives(reason);
        if (!await Survive(async () => isFinal = await ResolveLose(reason, hasFreeRevive)) && !IsLeaving)
            await ResolveExit(LevelStatus.Loss);
        else if (isFinal)
            RecordLoss();
    }

    void RecordLoss()
    {
        var record = _recordLoss;
        _recordLoss = null;
        record?.Invoke();
    }

    void Revive()
    {
        _recordLoss = null;
        _stage = Stage.Playing;
        LevelModel.Revives++;
        ReviveController.Revive();
    }

    async Task AskOnce(Func<Task> flow)
    {
        if (_isAsking || _stage != Stage.Playing)
            return;
        _isAsking = true;
        try
        {
            await flow();
        }
        finally
        {
            _isAsking = false;
        }
    }

    /// <summary>Asks before a life at stake is taken. Returns whether the level may be left.</summary>
    async Task<bool> ConfirmForfeit(AlertWindowModel question)
    {
        if (!LivesManager.HasTransientLives())
            return true;
        if ((await WindowManager.Ask(question)).Result != AlertResult.Success || _stage != Stage.Playing)
            return false;
        LivesManager.ForfeitLives();
        return true;
    }

    /// <summary>Offers lives for a restart. A player who gets them in the shop returns to the running level.</summary>
    async Task RefillAndRetry(string source)
    {
        while (!LivesManager.HasLives())
        {
            var result = await AskForLives("retry");
            if (result == LivesRestoreResult.Failure && await BankManager.TryShowForShortfall("restore_lives_retry"))
                continue;
            await (result == LivesRestoreResult.Success ? CompleteRetry(source) : CompleteExit(source));
            return;
        }
    }

    async Task<LivesRestoreResult> AskForLives(string source) =>
        (await WindowManager.Ask(new LivesRestoreWindowModel(source, silent: true))).Result;

    /// <summary>Opens the shop, or says why the price was not paid if there is none.</summary>
    async Task OfferCoins(string source = "buy_revive")
    {
        if (!await BankManager.TryShowForShortfall(source))
            _notices.Show(new TextNoticeModel("core.lose.no_coins"));
    }

    IEnumerable<IUIModuleInjection> Collect(string context) =>
        Providers.SelectMany(provider => provider.GetInjections(context));
}
