namespace Kernel.Level;

/// <summary>The names by which configurations refer to mechanics.</summary>
public static class LevelMechanicIds
{
    public const string Multicolor = "multicolor";
    public const string MysteryBlock = "mystery_block";
    public const string MysteryBox = "mystery_box";
    public const string BlockBox = "block_box";
    public const string Portal = "portal";
    public const string LockerNdo = "locker_nDo";
    public const string LockerIce = "locker_Ice";
    public const string DifferentForm = "different_form";
    public const string BoxRope = "box_rope";
    public const string PhantomBox = "phantom_box";
    public const string FieldBlocks = "field_blocks";
    public const string Bomb = "bomb";
    public const string Generator = "generator";
    public const string ConveyorSlot = "conveyor_slot";
    public const string FigureGenerator = "figure_generator";
    public const string SpringFigure = "spring_figure";
    public const string CutAndRope = "cut_and_rope";
    public const string KeyAndLock = "key_and_lock";
    public const string HalfLocker = "half_locker";
    public const string FigurePaint = "figure_paint";
    public const string FlippingBox = "flipping_box";
    public const string LinkedLid = "linked_lid";
    public const string SlidingDoors = "sliding_doors";
    public const string Curtain = "curtain";
    public const string LockedSlot = "locked_slot";
    public const string PlagueFigure = "plague_figure";
}
