using System.Globalization;
using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Writes integers and enums in the database shell's notation, such as <c>NumberInt(5)</c>.</summary>
public sealed class JsonConverterMongo(bool write) : JsonConverter
{
    public override bool CanRead => false;
    public override bool CanWrite => write;

    public override bool CanConvert(Type objectType) =>
        objectType == typeof(int) && write || objectType.IsEnum || objectType == typeof(long);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value == null)
            writer.WriteNull();
        else if (value is long number)
            writer.WriteRawValue(FormattableString.Invariant($"NumberLong({number})"));
        else
            writer.WriteRawValue(
                FormattableString.Invariant($"NumberInt({Convert.ToInt32(value, CultureInfo.InvariantCulture)})")
            );
    }

    public override object ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    ) => throw new NotSupportedException("Unnecessary because CanRead is false. The type will skip the converter.");
}
