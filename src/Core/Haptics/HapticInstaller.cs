namespace Core.Haptics;

public static class HapticInstaller
{
    public static void Install(Container project) => project.Bind<HapticManager>();
}
