namespace Core.Data;

public static class ProfileInstaller
{
    public static void Install(Container container)
    {
        ProfileRecord.Reset(); // the mark is static: an earlier game in this process may have left it up
        container.Bind<ProfileBackupManager>();
        container.Bind<ProfileManager>();
        container.Bind<ProfileCheats>();
        container.BindSetup<ProfileLoader>();
    }
}
