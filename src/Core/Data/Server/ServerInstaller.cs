namespace Core.Data;

/// <summary>Binds the server addresses of this deployment. Without any, the game runs offline.</summary>
public static class ServerInstaller
{
    public static void Install(DependencyContainer project) =>
        project.Bind(project.Get<Content>().LoadConfig<ServerConfig>());
}
