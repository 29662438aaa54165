using Engine.Graphics;

namespace Core.Common;

static class ColorExtensions
{
    /// <summary>Returns the color with its opacity replaced by a value from 0 to 1.</summary>
    public static Color WithAlpha(this Color color, float alpha) =>
        color with
        {
            A = (byte)MathF.Round(Math.Clamp(alpha, 0, 1) * 255),
        };

    public static void SetFade(this SpriteView sprite, float alpha) => sprite.Tint = sprite.Tint.WithAlpha(alpha);

    public static void SetFade(this Picture picture, float alpha) => picture.Tint = picture.Tint.WithAlpha(alpha);
}
