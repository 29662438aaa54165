namespace Kernel.Processes;

/// <summary>The types of level objects and requests. <see cref="Count"/> is the target after an auto process.</summary>
public enum LevelObjectType
{
    Awake,
    Admin,
    Tick,
    ConveyorSlot,
    ConveyorSegment,
    Container,
    Storages,
    ContainerSlot,
    Block,
    MysteryBlock,
    BoxBlock,
    Tower,
    TowerSlot,
    ImageDecor,
    ContainerBlock,
    PhantomContainer,
    BombColor,
    BlockSpring,
    Generator,
    BlockHidden,
    ConveyorPainter,
    FigureGenerator,
    FigureGeneratorSlot,
    HalfLockerContainer,
    ContainerPairBlockersQueue,
    ContainerPairRopeBlocker,
    ContainerPairScissor,
    ContainerPairLockBlocker,
    ContainerPairKey,
    FlippingContainer,
    LinkedLidConnection,
    LinkedLidBlocker,
    Curtain,
    SlidingDoor,
    ConveyorSlotButton,
    PlagueFigure,
    PictureBox,
    PictureSlot,
    Count,
}

/// <summary>The target of a move: a level object or a request.</summary>
public interface ILevelObject
{
    int ID { get; }
    LevelObjectType ObjectType { get; }
}
