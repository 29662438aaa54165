using System.Reflection;

namespace Core.Data;

/// <summary>Loads the configurations that ship with the game. Each file is named after its class.</summary>
public static class ContentExtensions
{
    public static string PathOfConfig<T>(this Content content) => content.PathOf($"configs/{typeof(T).Name}.json");

    /// <inheritdoc cref="ReadConfig"/>
    public static T LoadConfig<T>(this Content content)
        where T : class => ReadConfig(content.PathOfConfig<T>(), Json.Deserialize<T>);

    /// <summary>Loads a configuration that the game can run without. A damaged one is logged and is <c>null</c>.</summary>
    /// <param name="name">The name of the file, if it is not that of the class.</param>
    public static T? LoadOptionalConfig<T>(this Content content, string? name = null)
        where T : class
    {
        try
        {
            return ReadConfig(content.PathOf($"configs/{name ?? typeof(T).Name}.json"), Json.Deserialize<T>);
        }
        catch (InvalidDataException ex)
        {
            Log.Error(ex.Message);
            return null;
        }
    }

    /// <summary>Reads and parses a configuration file.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged. The message names it.</exception>
    public static T ReadConfig<T>(string path, Func<string, T?> parse)
        where T : class
    {
        try
        {
            return parse(File.ReadAllText(path)) ?? throw new InvalidDataException("The file is empty");
        }
        catch (Exception ex)
        {
            // A configuration that checks itself throws through the serializer's reflection.
            var reason = (ex is TargetInvocationException ? ex.GetBaseException() : ex).Reason();
            throw new InvalidDataException($"[Config] {path} cannot be read: {reason}", ex);
        }
    }
}
