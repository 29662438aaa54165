using System.Globalization;

namespace Core.Data;

public sealed class JsonConverterIntDictionary<T> : JsonConverterMap<int, T>
{
    protected override string NameOf(int key) => key.ToString(CultureInfo.InvariantCulture);

    protected override bool TryParse(string name, out int key)
    {
        key = int.Parse(name, NumberStyles.Integer, CultureInfo.InvariantCulture);
        return true;
    }
}
