namespace Kernel.Blocks;

/// <summary>The shape of a block. <see cref="Count"/> means any shape for a cell and no shape for a block.</summary>
public enum BlockShape
{
    Box,
    Cylinder,
    Triangular,
    BombCylinder,
    Count,
}
