using System.Globalization;

namespace Core.Localization;

/// <summary>Reads a language's number and date formats from its table, since the game runs without ICU.</summary>
static class LocaleFormat
{
    public static CultureInfo Read(IReadOnlyDictionary<string, string> texts)
    {
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        if (texts.GetValueOrDefault("format.number") is ['1', var group, '2', '3', '4', var point, '5'])
        {
            culture.NumberFormat.NumberGroupSeparator = $"{group}";
            culture.NumberFormat.NumberDecimalSeparator = $"{point}";
        }
        if (texts.GetValueOrDefault("format.date")?.Split(' ', 2) is [var date, var time])
        {
            culture.DateTimeFormat.ShortDatePattern = date;
            culture.DateTimeFormat.ShortTimePattern = time;
        }
        return culture;
    }
}
