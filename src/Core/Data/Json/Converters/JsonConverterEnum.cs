using System.Globalization;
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

/// <summary>Helpers shared by the enum converters.</summary>
static class EnumText
{
    public static Type TypeOf(Type declared) => Nullable.GetUnderlyingType(declared) ?? declared;

    public static object? FromNumber(Type type, object number) =>
        number is long value and >= int.MinValue and <= int.MaxValue ? Enum.ToObject(type, value) : null;

    public static Exception NoNull(JsonReader reader, Type type) =>
        reader.Failure($"Cannot convert null value to {type.FullName}.");

    public static Exception Unexpected(JsonReader reader) =>
        reader.Failure($"Unexpected token {reader.TokenType} when parsing enum.");
}
