using System.Numerics;
using Kernel.Level;
using Newtonsoft.Json;

namespace Kernel.Mechanics.ReverseLevers;

/// <summary>The lever that reverses the conveyor. A level has at most one.</summary>
public sealed class ConveyorReverseData : FeatureData, IFlippable
{
    [JsonProperty("Rotation")]
    public int Rotation { get; set; }

    [JsonProperty("Position"), JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 Position { get; set; }

    [JsonProperty("InitState")]
    public bool InitState { get; set; }

    public override ConveyorReverseModel ToModel() => new(this);

    public override void Check(LevelCheck check) => check.IsOnField(Position);

    public void Flip(bool flipX, bool flipY) => Position = Position.Flip(flipX, flipY);
}
