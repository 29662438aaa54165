using System.Numerics;

namespace Core.Data;

/// <summary>Converts a vector to and from "1.5;-0.25;3".</summary>
public sealed class JsonConverterVector3 : JsonTextConverter<Vector3>
{
    protected override string Serialize(Vector3 value) => VectorText.Join(value.X, value.Y, value.Z);

    protected override Vector3 Deserialize(string text)
    {
        var parts = VectorText.Floats(text);
        return new(parts[0], parts[1], parts[2]);
    }
}

/// <summary>Converts a vector to and from "3;-2".</summary>
public sealed class JsonConverterVector2Int : JsonTextConverter<Vector2Int>
{
    protected override string Serialize(Vector2Int value) => $"{value.X};{value.Y}";

    protected override Vector2Int Deserialize(string text)
    {
        var parts = VectorText.Ints(text);
        return new(parts[0], parts[1]);
    }
}

/// <summary>Converts a vector to and from "3;-2;0".</summary>
public sealed class JsonConverterVector3Int : JsonTextConverter<Vector3Int>
{
    protected override string Serialize(Vector3Int value) => $"{value.X};{value.Y};{value.Z}";

    protected override Vector3Int Deserialize(string text)
    {
        var parts = VectorText.Ints(text);
        return new(parts[0], parts[1], parts[2]);
    }
}
