namespace Core.Data;

/// <summary>The addresses are data of each deployment. Without them the game plays offline.</summary>
public static class ServerInstaller
{
    public static void Install(Container project) => project.Bind(project.Get<Content>().LoadConfig<ServerConfig>());
}
