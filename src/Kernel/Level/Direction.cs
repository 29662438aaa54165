namespace Kernel.Level;

/// <summary>A side of a cell, clockwise.</summary>
public enum Direction
{
    Top,
    Right,
    Bottom,
    Left,
}
