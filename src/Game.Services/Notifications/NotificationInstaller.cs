/*
 * Registers the notification services, using the platform scheduler only if the container has an
 * INotificationCenter; otherwise an empty one reports no permission and merely logs what it is
 * given, so the manager needs no special case.
 */
namespace Game.Services.Notifications;

static class NotificationInstaller
{
    public static void Install(DependencyContainer project)
    {
        project
            .Bind(typeof(INotificationScheduler))
            .AsIs()
            .From(services =>
                services.Has<INotificationCenter>()
                    ? services.Create<PlatformNotificationScheduler>()
                    : new EmptyNotificationScheduler()
            );
        project.Bind<NotificationTracker>();
        project.BindAll<INotificationProducer>();
        project.BindSetup<NotificationManager>();
        project.Bind<NotificationScheduler>().Eager();
        if (Constants.Admin)
            project.Bind<NotificationCheats>();
    }
}
