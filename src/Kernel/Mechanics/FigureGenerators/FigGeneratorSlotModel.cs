using System.Numerics;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Processes;

namespace Kernel.Mechanics.FigureGenerators;

public enum FigGeneratorSlotState
{
    /// <summary>In a front column, where it can be tapped.</summary>
    Active,

    /// <summary>In the preview column: visible, but not clickable.</summary>
    Hidden,

    /// <summary>In the reserve, out of sight.</summary>
    Inactive,
}

/// <summary>One cell of a figure generator. Cells stay in place; their features move forward.</summary>
public sealed class FigGeneratorSlotModel(FigGeneratorSlotData data) : FieldSlotModel<FigGeneratorSlotData>(data)
{
    Vector2Int _layoutPosition;

    public override LevelObjectType ObjectType => LevelObjectType.FigureGeneratorSlot;
    public int OwnerId => Data.OwnerId;
    public FigureGeneratorModel OwnerModel { get; internal set; } = null!;
    public override IGridContainer GridContainer => OwnerModel;
    public override Vector2Int LayoutPosition => _layoutPosition;
    public FigGeneratorSlotState State { get; private set; }

    /// <summary>The center relative to the unrotated generator.</summary>
    public Vector2 LocalPosition { get; private set; }
    public bool IsClickable => State == FigGeneratorSlotState.Active;
    public override bool IsAvailable => IsClickable;

    public override ExtractRequest Extract(Vector3 hitPoint) =>
        new ExtractFigGenModel(OwnerModel.GetSameBlocks(this), OwnerModel, hitPoint);

    internal void Place(Vector2Int layoutPosition, FigGeneratorSlotState state, Vector2 localPosition)
    {
        _layoutPosition = layoutPosition;
        State = state;
        LocalPosition = localPosition;
    }
}
