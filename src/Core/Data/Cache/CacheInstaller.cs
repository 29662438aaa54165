namespace Core.Data;

public static class CacheInstaller
{
    public static void Install(Container project) => project.Bind<CacheManager>().Eager();
}
