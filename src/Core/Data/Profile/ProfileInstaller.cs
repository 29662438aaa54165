namespace Core.Data;

public static class ProfileInstaller
{
    public static void Install(DependencyContainer container)
    {
        ProfileRecord.Reset(); // The flag is static, and an earlier game in this process may have left it set.
        container.Bind<ProfileBackupManager>();
        container.Bind<ProfileManager>();
        container.Bind<ProfileCheats>();
        container.BindSetup<ProfileLoader>();
    }
}
