using System.Globalization;

namespace Core.Data;

/// <summary>Formats and parses numbers separated by semicolons.</summary>
static class VectorText
{
    const NumberStyles Style = NumberStyles.Float | NumberStyles.AllowThousands | NumberStyles.AllowTrailingSign;

    /// <summary>Joins the numbers, rounded to three decimals, which is enough for board positions.</summary>
    public static string Join(params ReadOnlySpan<float> parts)
    {
        var texts = new string[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            texts[i] = (Math.Round((double)parts[i], 3) + 0.0).ToString("G15", CultureInfo.InvariantCulture);
        return string.Join(';', texts);
    }

    public static float[] Floats(string text) =>
        Array.ConvertAll(text.Split(';'), static part => float.Parse(part, Style, CultureInfo.InvariantCulture));

    public static int[] Ints(string text) =>
        Array.ConvertAll(text.Split(';'), static part => int.Parse(part, Style, CultureInfo.InvariantCulture));
}
