using System.Globalization;
using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Writes an enum as a number and reads it from a number or a name.</summary>
public sealed class JsonConverterIntEnum : JsonConverter
{
    public override bool CanConvert(Type objectType) => EnumText.TypeOf(objectType).IsEnum;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(
            (value as Enum)?.ToString("D") is { } number ? long.Parse(number, CultureInfo.InvariantCulture) : null
        );

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var type = EnumText.TypeOf(objectType);
        if (reader.TokenType == JsonToken.Null)
            return objectType.IsNullable() ? null : throw EnumText.NoNull(reader, objectType);
        if (reader.TokenType is not (JsonToken.Integer or JsonToken.String))
            throw EnumText.Unexpected(reader);
        var value =
            reader.TokenType == JsonToken.Integer ? EnumText.FromNumber(type, reader.Value!)
            : Enum.TryParse(type, (string)reader.Value!, out var named) ? named
            : null;
        return value ?? throw reader.Failure($"Error converting value {reader.Value} to type '{objectType.FullName}'.");
    }
}
