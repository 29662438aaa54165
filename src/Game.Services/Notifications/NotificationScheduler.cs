using Game.Lives;

namespace Game.Services.Notifications;

/// <summary>Has the notifications planned again soon after the lives change, while some are missing.</summary>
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
