using Engine.Graphics;
using Kernel.Art;
using Kernel.Blocks;
using static Core.Art.Toy;

namespace Game.Art;

/// <summary>The pictures that stand for the reasons of a loss.</summary>
public static class LoseArt
{
    /// <summary>Blocks that have piled up on a piece of belt.</summary>
    public static Sprite Jam { get; } = new(theme => Figure($"{theme.Name}.lose.jam", 200, 200, canvas =>
            {
                canvas.Glow(0, 10, 110, Theme.Stop.Tint.Alpha(0.55f));
                canvas.Plump(Box(0, 52, 200, 84, 26), Theme.Steel);
                canvas.Put(BlockArt.Block(theme, BlockColorPalette.Sky, BlockShape.Cylinder), -46, 42, 0.86f);
                canvas.Put(BlockArt.Block(theme, BlockColorPalette.Lemon, BlockShape.Box), 44, 42, 0.86f);
                canvas.Put(BlockArt.Block(theme, BlockColorPalette.Cherry, BlockShape.Box), 2, -40, 0.86f, -16);
            }));

    public static Recipe Bomb(Theme theme) => Figure($"{theme.Name}.lose.bomb", 200, 200, canvas =>
        {
            canvas.Glow(0, 14, 115, Theme.Stop.Tint.Alpha(0.55f));
            canvas.Plump(Tube("M22 -40 Q40 -84 68 -66", 12), Cream);
            canvas.Turned(28, new(24, -38), () => canvas.Plump(Box(24, -38, 46, 36, 8), Silver));
            canvas.Plump(Disc(-8, 24, 68), theme.IsDark ? Tone.Of(0x6C67B6) : Night);
            canvas.Twinkle(72, -68, 34, Theme.Gold.Tint);
        });

    public static Recipe Again => Figure("lose.again", 200, 200, canvas =>
        {
            canvas.Plump(Tube("M58 24 A62 62 0 1 1 36 -50", 34), Theme.Brand);
            canvas.Plump(Corners(8, 74, -84, 82, -4, 2, -14), Theme.Brand);
        });
}
