namespace Core.Data;

public static class CacheInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<CacheManager>().Eager();
}
