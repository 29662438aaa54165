namespace Kernel.Level;

/// <summary>The steps that build a level after its models are created, in execution order.</summary>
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
    InitializeFog,
}
