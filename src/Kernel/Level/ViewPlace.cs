namespace Kernel.Level;

/// <summary>The order in which a level's views are created. Parents come before their children.</summary>
public enum ViewPlace
{
    Storages,
    Containers,
    Generators,
    Towers,
    FigureGenerators,
    Curtains,
    ContainerSlots,
    TowerSlots,
    FigureGeneratorSlots,
    Objects,
    Features,
    Ropes,
    LinkedLidSignals,
    LogicModels,
}
