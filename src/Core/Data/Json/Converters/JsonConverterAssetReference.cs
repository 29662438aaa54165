using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Converts an asset reference to and from its GUID. The asset is not looked up until it is loaded.</summary>
public sealed class JsonConverterAssetReference : JsonConverter<AssetReference>
{
    public override void WriteJson(JsonWriter writer, AssetReference? value, JsonSerializer serializer) =>
        writer.WriteValue(value?.AssetGUID);

    public override AssetReference? ReadJson(
        JsonReader reader,
        Type type,
        AssetReference? existing,
        bool hasExisting,
        JsonSerializer serializer
    ) =>
        reader.TokenType switch
        {
            JsonToken.Null => null,
            JsonToken.String => (AssetReference)Activator.CreateInstance(type, reader.Value)!,
            _ => throw reader.Failure($"Error parsing {type.FullName}: {reader.Value}"),
        };
}
