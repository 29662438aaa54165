using System.Numerics;
using Kernel.Level;

namespace Kernel.Moves;

/// <summary>A cell from which the player takes blocks.</summary>
public interface IExtractSlot : ISlot
{
    /// <summary>There is a block in it, and nothing keeps it there.</summary>
    bool CanExtract { get; }

    /// <summary>The move that takes the block with its like.</summary>
    ICountableModel Extract(Vector3 hitPoint);
}
