namespace Core.Data;

public static class ProfileInstaller
{
    public static void Install(Container container)
    {
        ProfileRecord.Reset();
        container.Bind<ProfileBackupManager>();
        container.Bind<ProfileManager>();
        container.Bind<ProfileCheats>();
        container.BindSetup<ProfileLoader>();
    }
}
