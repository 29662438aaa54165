using System.Numerics;

namespace Core.Animators;

/// <summary>Converts between quaternions and Euler angles in degrees, applied about z, then x, then y.</summary>
static class Euler
{
    const float Degrees = 180 / MathF.PI;

    public static Quaternion ToRotation(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y / Degrees, angles.X / Degrees, angles.Z / Degrees);

    public static Vector3 Of(Quaternion q) =>
        Degrees
        * new Vector3(
            MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1)),
            MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
            MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z))
        );
}
