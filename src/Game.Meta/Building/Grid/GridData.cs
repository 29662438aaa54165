using Newtonsoft.Json;

namespace Game.Meta.Building;

public enum MetaBuildingFormType
{
    Box = 0,
    Cylinder = 1,
    Hexagon = 2,
    Triangle = 3,
}

public enum MetaBuildingFormColor
{
    Blue = 0,
    Cyan = 1,
    Grass = 2,
    Green = 3,
    Magento = 4,
    Orange = 5,
    Pink = 6,
    Red = 7,
    White = 8,
    Yellow = 9,
    Grey = 10,
}

/// <summary>One block of a stage. The y of its position is its layer.</summary>
readonly record struct GridElement(
    Vector3Int Position,
    MetaBuildingFormType MetaBuildingFormType,
    MetaBuildingFormColor MetaBuildingFormColor
);

/// <summary>The blocks of a stage, in the order in which they were authored.</summary>
sealed record GridData(IReadOnlyList<GridElement> Elements)
{
    /// <summary>Reads a grid document. Absent members of an element are 0.</summary>
    public static GridData Parse(string text) =>
        Json.DeserializeContent<GridDataJson>(text)?.Elements is { } elements
            ? new([
                .. elements.Select(e => new GridElement(
                    new(e.Position.X, e.Position.Y, e.Position.Z),
                    e.Form,
                    e.Color
                )),
            ])
            : throw new InvalidDataException("\"elements\" is missing");

    /// <summary>Writes a grid document with one element on each line.</summary>
    public string ToJson()
    {
        var lines = Elements.Select(e =>
            Json.Serialize(
                new ElementJson(
                    new(e.Position.X, e.Position.Y, e.Position.Z),
                    e.MetaBuildingFormType,
                    e.MetaBuildingFormColor
                )
            )
        );
        return $"{{\"elements\":[\n{string.Join(",\n", lines)}\n]}}\n";
    }

    sealed record GridDataJson([JsonProperty("elements")] List<ElementJson>? Elements);

    record struct ElementJson(
        CellJson Position,
        [property: JsonProperty("MetaBuildingFormType")] MetaBuildingFormType Form,
        [property: JsonProperty("MetaBuildingFormColor")] MetaBuildingFormColor Color
    );

    record struct CellJson(
        [property: JsonProperty("x")] int X,
        [property: JsonProperty("y")] int Y,
        [property: JsonProperty("z")] int Z
    );
}
