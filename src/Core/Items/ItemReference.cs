using Newtonsoft.Json;

namespace Core.Items;

/// <summary>Names an item: a currency, a booster, an avatar.</summary>
[JsonConverter(typeof(JsonConverterItemReference))]
public sealed class ItemReference(string? guid) : AssetReference(guid);

public sealed class JsonConverterItemReference : JsonTextConverter<ItemReference>
{
    protected override string Serialize(ItemReference value) => value.AssetGUID ?? "";
    protected override ItemReference Deserialize(string text) => new(text);
}
