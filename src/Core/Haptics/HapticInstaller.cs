namespace Core.Haptics;

public static class HapticInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<HapticManager>();
}
