namespace Kernel.Blocks;

/// <summary><see cref="Count"/> stands for any shape where a cell wants one, and for none where a block has one.</summary>
public enum BlockShape
{
    Box,
    Cylinder,
    Triangular,
    BombCylinder,
    Count,
}
