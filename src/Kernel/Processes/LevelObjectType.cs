namespace Kernel.Processes;

/// <summary>The kinds of level objects and requests. <see cref="Count"/> is the target of what follows an auto process.</summary>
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

/// <summary>Anything a process can be asked for: an object of the level, or a request that names one.</summary>
public interface ILevelObject
{
    int ID { get; }
    LevelObjectType ObjectType { get; }
}
