namespace Kernel.Level;

/// <summary>How a level is put together, once every record has its model. Each step belongs to one mechanic.</summary>
public enum SetUpStep
{
    SetupGenerators,
    InitializeConveyor,
    InitializePictureBoxes,
    InitializeTowers,
    LinkFlippingContainers,
    SetupContainerMaps,
    SetupFlippingContainers,
    SetupFigureGenerators,
    CheckOverlapping,
    OverlapFlippingContainers,
    OverlapCurtains,
    CalculateBounds,
    GenerateStorageContainers,
    LinkCellBlocksAndSlots,
    LinkContainerRopes,
    InitializeHalfLockerContainers,
    InitializeLinkedLid,
    InitializeContainerInitState,
    InitializeSprings,
    InitializePlagueFigure,
    InitializePairBlockersQueue,
}
