using System.Globalization;

namespace Core.Data;

public sealed class JsonConverterPolymorphicIntDictionary<T> : JsonConverterPolymorphicMap<int, T>
    where T : class
{
    protected override string NameOf(int key) => key.ToString(CultureInfo.InvariantCulture);

    protected override bool TryParse(string name, out int key) =>
        int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out key);
}
