using Game.Bank;
using Game.Lives;

namespace Game.Core;

/// <summary>Leaves or restarts a level that was not won, at the player's request or after a loss.</summary>
sealed class LeaveFlow(IBankManager bank) : EndingFlow
{
    static readonly Dictionary<LevelStatus, string> Interstitials = new()
    {
        [LevelStatus.Loss] = "inter_level_loss",
        [LevelStatus.Exit] = "inter_level_exit",
        [LevelStatus.Retry] = "inter_level_retry",
    };

    /// <summary>Whether a request is waiting for the player's answer.</summary>
    bool _isAsking;

    /// <summary>Asks before the life at stake is taken, and leaves the running level.</summary>
    public Task RequestExit(string source) =>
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
                await Mode.CompleteExit(source);
        });

    /// <summary>Asks before the life at stake is taken, and restarts the running level.</summary>
    public Task RequestRetry(string source) =>
        AskOnce(async () =>
        {
            var question = new AlertWindowModel("settings.confirmation.header.retry", injection: new LivesForfeit())
            {
                Confirm = "settings.confirmation.btn.retry",
            };
            if (!await ConfirmForfeit(question))
                return;
            if (Lives.HasLives())
                await Mode.CompleteRetry(source);
            else
                await RefillAndRetry(source);
        });

    /// <summary>Runs an exit or a restart that has been decided.</summary>
    public Task Run()
    {
        Track("exit");
        return Result.Status == LevelStatus.Retry
            ? Mode.ResolveRetry(Result.Source ?? "")
            : Mode.ResolveExit(Result.Status);
    }

    public async Task Leave(LevelStatus status, string source)
    {
        Log.Guard(() => Settle(status)); // Whatever fails here, the player can leave.
        await Mode.TryShowInterstitial(Interstitials[status]);
        if (!Result.IsLeaving)
            Gateway.Enter(status, source).Forget();
    }

    void Settle(LevelStatus status)
    {
        if (status == LevelStatus.Retry)
            Progression?.LevelRetry();
        else
            Progression?.LevelExit();
        Lives.ForfeitLives();
        CountLoss(); // The next state's switch clears the level's analytics and listeners.
    }

    async Task AskOnce(Func<Task> flow)
    {
        if (_isAsking || Result.Stage != LevelStage.Playing)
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

    /// <summary>Returns whether the level may be left, now that the life at stake is taken.</summary>
    async Task<bool> ConfirmForfeit(AlertWindowModel question)
    {
        if (!Lives.HasTransientLives())
            return true;
        if ((await Windows.Ask(question)).Result != AlertResult.Success || Result.Stage != LevelStage.Playing)
            return false;
        Lives.ForfeitLives();
        return true;
    }

    /// <summary>Offers lives for a restart. A player who gets them in the shop returns to the running level.</summary>
    async Task RefillAndRetry(string source)
    {
        while (!Lives.HasLives())
        {
            var result = await AskForLives("retry");
            if (result == LivesRestoreResult.Failure && await bank.TryShowForShortfall("restore_lives_retry"))
                continue;
            await (result == LivesRestoreResult.Success ? Mode.CompleteRetry(source) : Mode.CompleteExit(source));
            return;
        }
    }
}
