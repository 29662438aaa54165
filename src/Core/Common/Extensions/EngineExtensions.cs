using Newtonsoft.Json;

namespace Core.Common;

static class TypeExtensions
{
    public static bool ImplementInterface(this Type type, Type interfaceType) =>
        type.GetInterfaces().Contains(interfaceType);
}

public static class RangeExtensions
{
    /// <summary>Returns a random number, with both bounds inclusive.</summary>
    public static int Random(this RangeInt range, Random random) => (int)random.NextInt64(range.From, range.To + 1L);
}

/// <summary>Copies objects to the clipboard as JSON, for debugging.</summary>
public static class EngineExtensions
{
    public static void SerializeToClipboard(this object value, Formatting formatting = Formatting.None) =>
        Running<IPlatform>.Service.Clipboard = Json.Serialize(value, formatting);

    public static void SerializeToClipboard<T>(this T value, string key, Formatting formatting = Formatting.None) =>
        SerializeToClipboard(new Dictionary<string, T> { [key] = value }, formatting);
}
