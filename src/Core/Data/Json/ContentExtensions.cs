namespace Core.Data;

/// <summary>Loads the configurations that ship with the game. Each file is named after its class.</summary>
public static class ContentExtensions
{
    public static string PathOfConfig<T>(this Content content) => content.PathOf($"configs/{typeof(T).Name}.json");

    /// <inheritdoc cref="ReadConfig"/>
    public static T LoadConfig<T>(this Content content)
        where T : class => ReadConfig(content.PathOfConfig<T>(), Json.Deserialize<T>);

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
            throw new InvalidDataException($"[Config] {path} cannot be read: {ex.Message.ReplaceLineEndings(" ")}", ex);
        }
    }
}
