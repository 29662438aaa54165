using System.Numerics;
using Engine.Graphics;
using Kernel.Art;

namespace Kernel.View;

internal static class Badges
{
    /// <summary>Draws a number on a plate around the painter's origin.</summary>
    /// <param name="icon">What is counted, drawn to the left of the number.</param>
    /// <param name="rest">From 0 to 1: a pause sign takes the icon's place, because nothing counts now.</param>
    public static void DrawBadge(this Painter painter, int number, Color tint, Sprite? icon = null, float rest = 0)
    {
        const float IconSize = 50;
        var shift = new Vector2(icon == null ? 0 : IconSize / 2, 0);
        painter.DrawBox(BadgeArt.Plate, default, BadgeArt.Plate.Size + 2 * shift, tint);
        painter.DrawAt(BadgeArt.Numbers[number], shift, tint);
        if (icon != null)
            painter.DrawAt(icon, -shift - new Vector2(2, 0), tint.Fade(1 - rest), IconSize / icon.Size.X);
        painter.DrawAt(BadgeArt.Pause, -shift - new Vector2(2, 0), tint.Fade(rest));
    }
}
