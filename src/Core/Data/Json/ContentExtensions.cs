namespace Core.Data;

/// <summary>Loads the configurations that ship with the game. Each file is named after its class.</summary>
public static class ContentExtensions
{
    public static string PathOfConfig<T>(this Content content) => content.PathOf($"configs/{typeof(T).Name}.json");

    public static T LoadConfig<T>(this Content content)
        where T : class => Json.Deserialize<T>(File.ReadAllText(content.PathOfConfig<T>()))!;
}
