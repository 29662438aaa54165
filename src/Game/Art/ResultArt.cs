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
