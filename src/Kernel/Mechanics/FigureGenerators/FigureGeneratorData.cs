using System.Numerics;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.FigureGenerators;

/// <summary>A queue of blocks that move up as the front ones are taken.</summary>
public sealed class FigureGeneratorData : ObjectData, IFlippable
{
    public const int MaxSide = 50;

    [JsonProperty("Size"), JsonConverter(typeof(JsonConverterVector2Int))]
    public Vector2Int Size { get; set; }

    /// <summary>The index of the preview column. The columns before it can be tapped.</summary>
    [JsonProperty("HiddenLineX")]
    public int HiddenLineX { get; set; } = 1;

    [JsonProperty("Position"), JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 Position { get; set; }

    [JsonProperty("Layer")]
    public int Layer { get; set; }

    [JsonProperty("Rotation")]
    public float Rotation { get; set; }

    public void Flip(bool flipX, bool flipY)
    {
        Position = Position.Flip(flipX, flipY);
        if (flipX)
            Rotation = 180 - Rotation;
        if (flipY)
            Rotation = -Rotation;
    }

    public override FigureGeneratorModel ToModel() => new(this);

    public override void Check(LevelCheck check)
    {
        check.IsOnField(Position);
        check.That(Size.X is > 0 and <= MaxSide && Size.Y is > 0 and <= MaxSide, "has an invalid size");
    }
}
