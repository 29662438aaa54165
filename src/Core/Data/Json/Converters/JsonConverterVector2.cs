using System.Numerics;

namespace Core.Data;

/// <summary>Converts a vector to and from "1.5;-0.25".</summary>
public sealed class JsonConverterVector2 : JsonTextConverter<Vector2>
{
    protected override string Serialize(Vector2 value) => VectorText.Join(value.X, value.Y);

    protected override Vector2 Deserialize(string text)
    {
        var parts = VectorText.Floats(text);
        return new(parts[0], parts[1]);
    }
}
