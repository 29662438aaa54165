using System.Globalization;

namespace Core.Localization;

/// <summary>Numbers and dates as a language writes them, read from examples in its table: the system may know none.</summary>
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
