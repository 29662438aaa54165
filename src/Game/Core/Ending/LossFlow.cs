using Game.Bank;
using Game.Core.UI;
using Game.Lives;
using Kernel.Level;
using Kernel.View;

namespace Game.Core;

/// <summary>Runs a loss: the last chance, the revive, the warning of what is at stake, and another try.</summary>
sealed class LossFlow(
    LevelModel level,
    ViewManager views,
    PreLoseGameController lastChance,
    IReviveController revives,
    IBankManager bank,
    NoticeController notices,
    Loop loop
) : EndingFlow
{
    /// <summary>The longest wait for queued blocks to fill a conveyor that is certain to jam, in seconds.</summary>
    const float MaxJamSeconds = 5;

    /// <summary>Whether the next queued block still has a free slot on the conveyor.</summary>
    bool IsUnloading =>
        level.ConveyorUnloaderModel?.Candidate is { } next
        && level.Conveyor.Slots.Any(slot => slot.IsEmpty && slot.IsMatch(next));

    /// <summary>Waits for the last animations and the last chance. Returns whether the loss stands.</summary>
    public async Task<bool> IsLostAfterLastChance(LoseReasonType reason)
    {
        var ct = Result.NextChange;
        var latest = loop.Frame.Time + MaxJamSeconds;
        var isJam = level.Locked == LockedValue.LoseHard;

        // Picking a booster's target ends the last chance. It comes again if the level is still lost afterwards.
        do
        {
            await loop.NextFrame(ct);
            await loop.Until(() => IsAtRest() || loop.Frame.Time > latest, ct);
            if (revives.TryGoOn())
                return false;
            using var end = ct.Register(lastChance.Deactivate);
            var isLost = await IsLastChanceMissed(reason);
            ct.ThrowIfCancellationRequested();
            if (isLost)
                return true;
        } while (level.Locked is LockedValue.LoseHard or LockedValue.LoseSoft);
        return false;

        bool IsAtRest() => !views.Animations.AnimationsGraph.IsLockedAny && !(isJam && IsUnloading);
    }

    /// <summary>Offers a revive, and warns of what will be lost. Then only another try is left.</summary>
    public async Task Run(LoseReasonType reason)
    {
        var hasFreeRevive = Mode.TryUpdateForFreeRevives(reason);
        var reviveForAd = Mode.HasReviveForAdd();
        if (!Mode.TryGetRevivePrice(level.Revives, out var price))
            reason = LoseReasonType.NoRevive;

        var offers = new Queue<Offer>(GetOffers(reason));
        while (offers.TryPeek(out var offer))
        {
            var answer = await Mode.ShowLoseWindow(
                offer.Reason,
                price,
                reviveForAd,
                revivePower: 1,
                hasFreeRevive,
                offer.Modules,
                offer.IsCustom
            );
            switch (answer.Result)
            {
                case LoseWindowResult.Revive or LoseWindowResult.ReviveForAd:
                    Revive();
                    return;
                case LoseWindowResult.NoMoney:
                    await OfferCoins("buy_revive");
                    break;
                case LoseWindowResult.Restart or LoseWindowResult.RestartLink:
                    if (await Mode.ResolveRestart(answer))
                        return;
                    break;
                default:
                    offers.Dequeue();
                    break;
            }
        }
        await (reason == LoseReasonType.NoRevive ? Mode.ResolveExit(LevelStatus.Loss) : OfferAnotherTry());
    }

    /// <summary>Offers lives until the player has some or declines.</summary>
    public async Task RefillLives(string source)
    {
        while (!Lives.HasLives() && await AskForLives(source) == LivesRestoreResult.Failure)
            await OfferCoins(source);
    }

    /// <summary>Returns whether the player let the last chance pass. One that fails is no reason to be stuck.</summary>
    async Task<bool> IsLastChanceMissed(LoseReasonType reason)
    {
        try
        {
            return await Mode.ResolveLoseContinueFlow(reason);
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Log.Error($"[WinLose] {ex.Message}", ex);
            return true;
        }
    }

    /// <summary>
    /// Returns what the lose window shows, each time that the player declines: the loss, the module that takes over the
    /// window, and all other modules.
    /// </summary>
    IEnumerable<Offer> GetOffers(LoseReasonType reason)
    {
        var modules = Mode.GetLoseInjections();
        // What stands below the warnings, such as an offer, is nothing that the player could lose.
        var stakes = modules.Where(module => module.RootID != LoseRoots.Bottom).ToList();
        var state = Mode.GetLoseStateInjections() is [var first, ..] ? first : null;
        yield return new(reason, modules, false);
        if (reason == LoseReasonType.NoRevive)
            yield break;
        if (state != null)
            yield return new(LoseReasonType.LoseProgress, [state], true);
        var isOnlyState = stakes is [var only] && only.GetType() == state?.GetType();
        if (!isOnlyState && (stakes.Count > 0 || state != null))
            yield return new(LoseReasonType.LoseProgress, modules, false);
    }

    void Revive()
    {
        Result.Revoke();
        level.Revives++;
        revives.Revive();
    }

    async Task OfferAnotherTry()
    {
        Lives.ForfeitLives();
        var answer = Ask(); // Its modules still show what the loss ends.
        CountLoss();
        while (await Mode.OnResolveForceExit(await answer))
            answer = Ask();

        Task<LoseWindowResultData> Ask() =>
            Mode.ShowLoseWindow(LoseReasonType.ForceRetry, injections: Mode.GetLoseForceRetryInjections());
    }

    /// <summary>Opens the shop, or says why the price was not paid if there is none.</summary>
    async Task OfferCoins(string source)
    {
        if (!await bank.TryShowForShortfall(source))
            notices.Show(new TextNoticeModel("core.lose.no_coins"));
    }

    /// <param name="IsCustom">Whether a feature's module replaces the window's own explanation.</param>
    sealed record Offer(LoseReasonType Reason, IReadOnlyList<IUIModuleInjection> Modules, bool IsCustom);
}
