namespace Core.Data;

/// <summary>Configurations that ship with the game, each in a document that has its class's name.</summary>
public static class ContentExtensions
{
    public static string PathOfConfig<T>(this Content content) => content.PathOf($"configs/{typeof(T).Name}.json");

    public static T LoadConfig<T>(this Content content)
        where T : class => Json.Deserialize<T>(File.ReadAllText(content.PathOfConfig<T>()))!;
}
