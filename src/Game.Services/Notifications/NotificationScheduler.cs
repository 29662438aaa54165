using Game.Lives;

namespace Game.Services.Notifications;

/// <summary>
/// Requests a new plan soon after the lives change, while some are missing. The notifications of the plan are scheduled
/// by an <see cref="INotificationScheduler"/>.
/// </summary>
sealed class NotificationScheduler(INotificationManager notifications, LivesManager lives, ISetupManager setup)
{
    const int Delay = 3;

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransactionComplete(Transaction transaction)
    {
        if (
            transaction.Packs.Any(pack => pack.Reference == lives.Lives)
            && setup.IsReady(SetupID.Profile)
            && lives.MissingLives > 0
        )
            notifications.Schedule(Delay);
    }
}
