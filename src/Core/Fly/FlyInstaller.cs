namespace Core.Fly;

public static class FlyInstaller
{
    /// <summary>Binds the fly system, and makes granted items fly. Settings that are bound already are kept.</summary>
    public static void Install(DependencyContainer project, FlyAnimations animations, ProjectileConfig projectiles)
    {
        if (!project.Has<FlyAnimations>())
            project.Bind(animations);
        if (!project.Has<ProjectileConfig>())
            project.Bind(projectiles);
        project.Bind<FlySystem>().Eager();
        project.Bind<ProjectileRepository>().Eager();
        project.Bind<ItemsTransactionFly>().Eager();
    }
}
