using Engine.Graphics;
using Kernel.Art;
using Kernel.Blocks;
using SkiaSharp;

namespace Game.Art;

/// <summary>Illustrations for the win screen and the announcement of a hard level.</summary>
public static class ResultArt
{
    const float Cell = 124;

    /// <summary>A full, slightly tilted tray of yellow boxes.</summary>
    public static Recipe Tray(Theme theme) => Tray(theme, BlockColorPalette.Lemon, BlockShape.Box);

    /// <summary>A full, slightly tilted tray.</summary>
    public static Recipe Tray(Theme theme, BlockColorPalette color, BlockShape shape) =>
        new($"{theme.Name}.result.tray.{color.Key}.{shape}", new(3 * Cell, 3 * Cell), 70, 0, (canvas, r) =>
            canvas.Turned(-7, r.Mid(), () =>
            {
                for (var row = 0; row < 3; row++)
                for (var column = 0; column < 3; column++)
                    Put(TrayArt.Frame(theme, color, Joined(column, row)), column, row);
                for (var row = 0; row < 3; row++)
                for (var column = 0; column < 3; column++)
                    Put(BlockArt.Block(theme, color, shape, fit: BlockFit.Sunk), column, row);

                void Put(Recipe part, int column, int row) =>
                    canvas.Put(part, (column + 0.5f) * Cell, (row + 0.5f) * Cell, Cell / 98);
            })
        );

    /// <summary>Four blocks on which the first three stand.</summary>
    public static Recipe Podium(
        Theme theme,
        (BlockColorPalette Color, BlockShape Shape) first,
        (BlockColorPalette Color, BlockShape Shape) second,
        (BlockColorPalette Color, BlockShape Shape) third
    ) => Toy.Figure($"{theme.Name}.result.podium.{first}.{second}.{third}", 560, 340, canvas =>
        {
            const float Scale = 1.7f,
                Pitch = 168,
                Height = 134;
            Put(second.Color, -Pitch, 85);
            Put(third.Color, Pitch, 85);
            Put(first.Color, 0, 85);
            Put(first.Color, 0, 85 - Height);

            void Put(BlockColorPalette color, float x, float y) =>
                canvas.Put(BlockArt.Block(theme, color, BlockShape.Box), x, y, Scale);
        });

    /// <summary>A golden cup full of blocks.</summary>
    public static Recipe FullCup(
        Theme theme,
        (BlockColorPalette Color, BlockShape Shape) first,
        (BlockColorPalette Color, BlockShape Shape) second,
        (BlockColorPalette Color, BlockShape Shape) third
    ) => Toy.Figure($"{theme.Name}.result.cup.{first}.{second}.{third}", 400, 480, canvas =>
        {
            Put(second, -78, -148, -18);
            Put(third, 80, -142, 16);
            Put(first, 2, -182, 4);
            canvas.Put(PrizeArt.Cup(Theme.Gold), 0, 66, 1.75f);

            void Put((BlockColorPalette Color, BlockShape Shape) block, float x, float y, float degrees) =>
                canvas.Put(BlockArt.Block(theme, block.Color, block.Shape), x, y, 1.35f, degrees);
        });

    /// <summary>A cheering character. Its feet stand 100 units below its middle.</summary>
    public static Recipe Fan(Critter who) =>
        Toy.Figure(
            $"result.fan.{who}",
            240,
            240,
            canvas => canvas.Put(CastArt.Whole(who, Stance.Cheer), 0, 0, 1.2f),
            bleed: 70
        );

    /// <summary>A cup among flames, which announces a hard level.</summary>
    public static Recipe Challenge => Toy.Figure("result.challenge", 820, 400, canvas =>
        {
            canvas.Put(PrizeArt.Showcase(Theme.Stop, new(820, 400), new(0.5f, 0.5f), rays: true), 0, 0);
            Toy.Both(side =>
            {
                Flame(canvas, 290 * side, 70, 0.8f);
                Flame(canvas, 175 * side, 36, 1.2f);
                canvas.Twinkle(270 * side, -110, 26);
            });
            canvas.Put(PrizeArt.Cup(Theme.Gold), 0, 0, 1.6f);
        });

    static void Flame(SKCanvas canvas, float x, float y, float scale)
    {
        const string Outline =
            "M0 80 C-70 80 -72 6 -40 -30 Q-34 -6 -22 -4 C-26 -50 -6 -78 16 -96 C14 -50 62 -30 62 22 Q60 80 0 80Z";
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Plump(Toy.Svg(Outline), Tone.Of(0xFF8A1F));
        canvas.Translate(0, 32);
        canvas.Scale(0.5f);
        canvas.Flat(Toy.Svg(Outline), Theme.Gold.Specular);
        canvas.Restore();
    }

    static Sides Joined(int column, int row) =>
        (column > 0 ? Sides.Left : 0)
        | (column < 2 ? Sides.Right : 0)
        | (row > 0 ? Sides.Top : 0)
        | (row < 2 ? Sides.Bottom : 0);
}
