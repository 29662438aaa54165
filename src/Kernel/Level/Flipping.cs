using System.Numerics;

namespace Kernel.Level;

static class Flipping
{
    public static Vector2 Flip(this Vector2 v, bool flipX, bool flipY) => new(flipX ? -v.X : v.X, flipY ? -v.Y : v.Y);

    public static Vector3 Flip(this Vector3 v, bool flipX, bool flipY) =>
        new(flipX ? -v.X : v.X, flipY ? -v.Y : v.Y, v.Z);

    public static Vector2Int Flip(this Vector2Int v, bool flipX, bool flipY) =>
        new(flipX ? -v.X : v.X, flipY ? -v.Y : v.Y);

    public static Direction Flip(this Direction side, bool flipX, bool flipY) =>
        side switch
        {
            Direction.Right or Direction.Left when flipX => (Direction)(((int)side + 2) % 4),
            Direction.Top or Direction.Bottom when flipY => (Direction)(((int)side + 2) % 4),
            _ => side,
        };
}
