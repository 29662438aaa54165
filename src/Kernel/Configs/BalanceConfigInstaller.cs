namespace Kernel.Configs;

public static class BalanceConfigInstaller
{
    public static void Install(DependencyContainer project, BalanceConfig config)
    {
        project.Bind(config, typeof(BalanceConfig), typeof(ILevelsServerProvider));
        project.Bind<ProgressionExperienceSettings>();
        project.Bind<ProgressionConfigProvider>();
        project.Bind<BalanceConfigRemoteConfigAlterer>().Eager();
    }
}
