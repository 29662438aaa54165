namespace Core.Data;

public static class ContentExtensions
{
    /// <summary>A configuration that ships with the game, in a document that has its class's name.</summary>
    public static T LoadConfig<T>(this Content content) where T : class =>
        Json.Deserialize<T>(File.ReadAllText(content.PathOf($"configs/{typeof(T).Name}.json")))!;
}
