using System.Globalization;

namespace Core.Data;

/// <summary>"FF8000"; the opacity is not written. Reads every form that a style sheet allows after its "#".</summary>
public sealed class JsonConverterColor : JsonTextConverter<Colour>
{
    protected override string Serialize(Colour value) => (value with { A = 255 }).ToString();

    protected override Colour Deserialize(string text) => Colour.TryParse(text, out var colour) ? colour : default;
}

/// <summary>"1.03:04:05.5", without days and fraction where there are none.</summary>
public sealed class JsonConverterTimeSpan : JsonTextConverter<TimeSpan>
{
    protected override string Serialize(TimeSpan value) => value.ToString("c", CultureInfo.InvariantCulture);

    protected override TimeSpan Deserialize(string text) => TimeSpan.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>"1.3.0"</summary>
public sealed class JsonConverterVersion : JsonTextConverter<Version>
{
    protected override string Serialize(Version value) => value.ToString();

    protected override Version Deserialize(string text) => new(text);
}
