using System.Numerics;
using Kernel.Level;

namespace Kernel.Moves;

/// <summary>A cell from which the player takes blocks.</summary>
public interface IExtractSlot : ISlot
{
    /// <summary>Whether the cell holds a block that can be taken.</summary>
    bool CanExtract { get; }

    /// <summary>Creates the request that takes the block and its connected equal blocks.</summary>
    ICountableModel Extract(Vector3 hitPoint);
}
