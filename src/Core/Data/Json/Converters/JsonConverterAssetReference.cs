using Newtonsoft.Json;

namespace Core.Data;

/// <summary>A reference of any kind as the GUID text of its asset. Whether there is such an asset shows when it is loaded.</summary>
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
