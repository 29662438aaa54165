using Newtonsoft.Json;

namespace Core.Data;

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
