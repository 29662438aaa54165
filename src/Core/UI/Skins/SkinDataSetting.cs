using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace Core.UI;

/// <summary>A skin: the colors of the level and the home screen.</summary>
public sealed class SkinDataSetting
{
    [JsonConverter(typeof(JsonConverterPolymorphicList<SkinKey>))]
    public IReadOnlyList<SkinKey> Keys { get; init; } = [];

    /// <summary>Finds the first key of a class. A key without a name matches every name.</summary>
    public bool TryGetCustomProp<T>(string key, [NotNullWhen(true)] out T? result)
        where T : SkinKey
    {
        result = Keys.OfType<T>().FirstOrDefault(found => found is not ICustomSkinKey named || named.SkinKey == key);
        return result != null;
    }
}
