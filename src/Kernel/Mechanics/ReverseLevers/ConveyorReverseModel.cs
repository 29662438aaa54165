using System.Numerics;
using Kernel.Level;

namespace Kernel.Mechanics.ReverseLevers;

/// <summary>The lever only shows a position; the conveyor knows its own direction.</summary>
public sealed class ConveyorReverseModel(ConveyorReverseData data) : IFeature, IFieldPart
{
    public int ID => data.ID;
    public FeatureData Data => data;
    public bool IsActive => true;
    public Vector2 Position => data.Position;
    public int Rotation => data.Rotation;
    public bool State { get; set; } = data.InitState;
    public Bounds? FieldBounds => Bounds.Square(Position, LevelModel.SEGMENT_SIZE);
}
