using System.Numerics;
using Kernel.Level;

namespace Kernel.Mechanics.ReverseLevers;

/// <summary>The position of the lever. The conveyor stores its direction separately.</summary>
public sealed class ConveyorReverseModel(ConveyorReverseData data) : IConveyorReverser, IFieldPart
{
    public int ID => data.ID;
    public FeatureData Data => data;
    public bool IsActive => true;
    public Vector2 Position => data.Position;
    public int Rotation => data.Rotation;
    public bool State { get; set; } = data.InitState;
    public int Uses { get; set; }
    public Bounds? FieldBounds => Bounds.Square(Position, LevelModel.SEGMENT_SIZE);
}
