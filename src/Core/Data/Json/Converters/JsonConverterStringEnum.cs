using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Converts an enum by name. An unknown name gives the fallback, or leaves the value unchanged.</summary>
public sealed class JsonConverterStringEnum(object? fallback = null) : JsonConverter
{
    public JsonConverterStringEnum()
        : this(null) { }

    public object? Fallback => fallback;

    public override bool CanConvert(Type objectType) => EnumText.TypeOf(objectType).IsEnum;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(value?.ToString());

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var type = EnumText.TypeOf(objectType);
        switch (reader.TokenType)
        {
            case JsonToken.Null:
                return objectType.IsNullable() ? Fallback : throw EnumText.NoNull(reader, objectType);
            case JsonToken.String:
                return Enum.TryParse(type, (string)reader.Value!, out var named) ? named : Fallback;
            case JsonToken.Integer:
                return EnumText.FromNumber(type, reader.Value!) ?? Fallback;
            default:
                throw EnumText.Unexpected(reader);
        }
    }
}
