using Kernel.Animations;
using Kernel.Blocks;

namespace Kernel.Containers;

/// <summary>A container that takes blocks from the conveyor.</summary>
public interface IInsertContainer : IGraphModel
{
    bool CanInsert { get; }

    /// <summary>Whether every slot holds its required block.</summary>
    bool IsReady { get; }

    IReadOnlyList<IInsertableSlot> Slots { get; }
}

/// <summary>A slot that blocks from the conveyor can fill.</summary>
public interface IInsertableSlot : IGraphModel
{
    bool IsEmpty { get; }

    /// <summary>Whether the slot holds its required block.</summary>
    bool HasInstalledBlock { get; }

    BlockKey SlotKey { get; }
}
