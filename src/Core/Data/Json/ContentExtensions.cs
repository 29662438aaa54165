using System.Reflection;

namespace Core.Data;

/// <summary>Loads the configurations that ship with the game. Each file is named after its class.</summary>
public static class ContentExtensions
{
    public static string PathOfConfig<T>(this Content content) => content.PathOf($"configs/{typeof(T).Name}.json");

    /// <inheritdoc cref="ReadConfig"/>
    public static T LoadConfig<T>(this Content content)
        where T : class => ReadConfig(content.PathOfConfig<T>(), Json.DeserializeContent<T>);

    /// <summary>Loads a configuration that the game can run without. A damaged one is logged and is <c>null</c>.</summary>
    /// <param name="name">The name of the file, if it is not that of the class.</param>
    public static T? LoadOptionalConfig<T>(this Content content, string? name = null)
        where T : class
    {
        try
        {
            return ReadConfig(content.PathOf($"configs/{name ?? typeof(T).Name}.json"), Json.DeserializeContent<T>);
        }
        catch (InvalidDataException ex)
        {
            Log.Error(ex.Message);
            return null;
        }
    }

    /// <summary>Reads and parses a configuration file. Errors that are logged meanwhile name it, too.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged. The message names it.</exception>
    public static T ReadConfig<T>(string path, Func<string, T?> parse)
        where T : class
    {
        try
        {
            T? config = null;
            foreach (var error in Log.CollectErrors(() => config = parse(File.ReadAllText(path))))
                Log.Error($"[Config] {path}: {error}");
            return config ?? throw new InvalidDataException("The file is empty");
        }
        catch (Exception ex)
        {
            // A configuration that checks itself throws through the serializer's reflection.
            var reason = (ex is TargetInvocationException ? ex.GetBaseException() : ex).Reason();
            throw new InvalidDataException($"[Config] {path} cannot be read: {reason}", ex);
        }
    }
}
