using System.Numerics;
using Engine.Graphics;
using Kernel.Containers;
using Kernel.Level;
using Kernel.View;
using SkiaSharp;

namespace Game.Core.UI;

/// <summary>Draws a level's board in a golden frame, with all containers filled.</summary>
static class WinBoardArt
{
    const float Width = 560,
        Height = 500,
        Border = 26,
        Margin = 24;

    public static Recipe Draw(LevelModel level, ColorPaletteManager palette)
    {
        var data = level.LevelData;
        var slots = data.CellSlots.ToLookup(slot => slot.OwnerID);
        // Containers leave the model when they are full.
        var trays = data
            .CellBlocks.Where(container => !container.Generator && slots.Contains(container.ID))
            .OrderByDescending(container => container.Position.Z)
            .Select(container => new Tray(
                container,
                [
                    .. slots[container.ID]
                        .Select(slot => slot.Color < 0 ? Theme.Wood : palette.GetBlockColorPalette(slot.Color).Tone),
                ]
            ))
            .ToArray();
        return Toy.Figure($"result.board.{level.LevelID}", Width, Height, canvas => Draw(canvas, trays));
    }

    static void Draw(SKCanvas canvas, Tray[] trays)
    {
        canvas.Plump(Toy.Box(0, 0, Width, Height, 44), Theme.Gold);
        using var ground = Toy.Box(0, 0, Width - 2 * Border, Height - 2 * Border, 26);
        canvas.Fill(ground, Theme.Light.SkyTop, Theme.Light.SkyFoot);

        var min = trays.Select(tray => tray.At - tray.Reach).Aggregate(Vector2.Min);
        var max = trays.Select(tray => tray.At + tray.Reach).Aggregate(Vector2.Max);
        var size = max - min;
        var scale = Math.Min((Width - 2 * (Border + Margin)) / size.X, (Height - 2 * (Border + Margin)) / size.Y);
        canvas.Save();
        canvas.Scale(scale, -scale);
        canvas.Translate(-(min.X + max.X) / 2, -(min.Y + max.Y) / 2);
        foreach (var tray in trays)
            tray.Draw(canvas);
        canvas.Restore();
    }

    /// <param name="Cells">The colors of the slots, row by row from the top left.</param>
    sealed record Tray(ContainerData Data, Tone[] Cells)
    {
        const float Rim = 0.1f,
            Block = 0.52f,
            Pitch = ContainerModel.SLOT_SIZE;

        public Vector2 At => Data.Position.AsVector2();
        public Vector2 Size => new Vector2(Math.Abs(Data.Size.X), Math.Abs(Data.Size.Y)) * Pitch;

        /// <summary>Half the size of the box around it.</summary>
        public Vector2 Reach
        {
            get
            {
                var (sin, cos) = MathF.SinCos(Data.Rotation * MathF.PI / 180);
                var (x, y) = (Vector2.Abs(new Vector2(cos, sin) * Size.X), Vector2.Abs(new Vector2(sin, cos) * Size.Y));
                return (x + y) / 2 + new Vector2(2 * Rim);
            }
        }

        public void Draw(SKCanvas canvas)
        {
            var columns = Math.Abs(Data.Size.X);
            var corner = new Vector2(Pitch - Size.X, Size.Y - Pitch) / 2;
            var mirror = new Vector2(Math.Sign(Data.Size.X), Math.Sign(Data.Size.Y));
            canvas.Save();
            canvas.Translate(At.X, At.Y);
            canvas.RotateDegrees(Data.Rotation);
            Fill(default, Size + new Vector2(4 * Rim), 0.26f, SKColors.White);
            Fill(default, Size + new Vector2(2 * Rim), 0.2f, Cells[0].Shadow);
            foreach (var (index, tone) in Cells.Index())
            {
                var at = (corner + new Vector2(index % columns, -(index / columns)) * Pitch) * mirror;
                Fill(at, new(Pitch), 0, tone.Shadow);
                Fill(at, new(Block), 0.12f, tone.Tint);
                Fill(at + new Vector2(0, 0.03f), new(Block - 0.14f), 0.09f, tone.Specular);
            }
            canvas.Restore();

            void Fill(Vector2 at, Vector2 size, float radius, SKColor color)
            {
                using var box = Toy.Box(at.X, at.Y, size.X, size.Y, radius);
                canvas.Fill(box, color);
            }
        }
    }
}
