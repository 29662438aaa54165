using System.Globalization;

namespace Core.Data;

/// <summary>Writes a color as "FF8000", without alpha. Reads every CSS hexadecimal form, without the "#".</summary>
public sealed class JsonConverterColor : JsonTextConverter<Color>
{
    protected override string Serialize(Color value) => (value with { A = 255 }).ToString();

    protected override Color Deserialize(string text) => Color.TryParse(text, out var color) ? color : default;
}

/// <summary>Converts a time span to and from "1.03:04:05.5". Zero days and fractions are omitted.</summary>
public sealed class JsonConverterTimeSpan : JsonTextConverter<TimeSpan>
{
    protected override string Serialize(TimeSpan value) => value.ToString("c", CultureInfo.InvariantCulture);

    protected override TimeSpan Deserialize(string text) => TimeSpan.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>Converts a version to and from "1.3.0".</summary>
public sealed class JsonConverterVersion : JsonTextConverter<Version>
{
    protected override string Serialize(Version value) => value.ToString();

    protected override Version Deserialize(string text) => new(text);
}
