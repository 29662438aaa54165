using System.Numerics;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Processes;

namespace Kernel.Mechanics.PictureBoxes;

/// <summary>One cell of a picture box. A block that matches it stays for good.</summary>
public sealed class PictureSlotModel(PictureSlotData data)
    : FieldSlotModel<PictureSlotData>(data),
        IInsertableSlot,
        IFieldPart
{
    static readonly TapFeedback Quiet = TapFeedback.Container with { Invalid = null };

    public override LevelObjectType ObjectType => LevelObjectType.PictureSlot;
    public int OwnerId => Data.OwnerId;
    public PictureBoxModel PictureModel { get; internal set; } = null!;
    public override IGridContainer GridContainer => PictureModel;
    public override Vector2Int LayoutPosition => Data.Coord;
    public int Color => Data.Color;
    public BlockShape Shape => Data.Shape;
    public BlockKey SlotKey => new(Color, Shape);

    /// <summary>The center in level space.</summary>
    public Vector2 Position => PictureModel.GetPosition(Data.Coord.X, Data.Coord.Y);
    public bool HasInstalledBlock => Block is IBlockColorFeature block && IsMatch(block);
    public bool RequiresInitialAppear => PictureModel is { IsActive: true };
    public override bool CanExtract => base.CanExtract && !HasInstalledBlock;
    public override TapFeedback Feedback => Quiet;
    public Bounds? FieldBounds => Bounds.Square(Position, LevelModel.SEGMENT_SIZE);

    public override bool IsMatch(IBlock block) => block.Key == SlotKey;

    /// <summary>Returns whether the cell takes blocks from a conveyor segment.</summary>
    public bool CheckSlotByOwner(int segmentId) => Data.SegmentIds.Contains(segmentId);

    public override ExtractRequest Extract(Vector3 hitPoint) =>
        new ExtractPictureModel(PictureModel.GetSameBlocks(this), PictureModel, hitPoint);
}
