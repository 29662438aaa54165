namespace Kernel.View;

/// <summary>The tint that darkens a mechanic's sprites while something covers them.</summary>
static class CoveredTint
{
    static readonly Color Covered = new(0xB0, 0xB0, 0xCC);

    /// <param name="fade">0 while uncovered, 1 while covered.</param>
    public static Color At(float fade) => Color.Lerp(Color.White, Covered, Math.Clamp(fade, 0, 1));
}
