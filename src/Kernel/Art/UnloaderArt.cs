using Engine.Graphics;
using SkiaSharp;

namespace Kernel.Art;

/// <summary>
/// The machine below the start of the conveyor: the counter on the left, the queue on the right, and between them
/// the chute with its doors. Coordinates are relative to the head of the queue, with y pointing down.
/// </summary>
static class UnloaderArt
{
    public const float HalfChute = 54;
    public const float DoorsY = -84;

    /// <summary>Everything that the machine covers, except for its shadow.</summary>
    public static readonly SKRect Extent = new(-390, -122, 390, 77);

    public static readonly SKRect Display = new(-377, -50, -76, 50);
    public static readonly SKRect Trough = new(-HalfChute, -50, 377, 50);

    const float PostWidth = 26;
    const float Height = 14;

    public static Recipe Machine(Theme theme) => new($"{theme.Name}.unloader", Extent.Size, 34, 0, (canvas, _) =>
        {
            canvas.Translate(-Extent.Left, -Extent.Top);
            using var body = Shapes.Join(
                Shapes.Box(new(Extent.Left, -63, Extent.Right, 63), 34),
                Shapes.Pill(new(-HalfChute - PostWidth, Extent.Top, -HalfChute, 0)),
                Shapes.Pill(new(HalfChute, Extent.Top, HalfChute + PostWidth, 0))
            );

            // The chute's floor replaces the conveyor's rail between the posts.
            using var floor = Shapes.Box(new(-HalfChute - 12, Extent.Top - 4, HalfChute + 12, -50), 0, 0, 0, 0);
            canvas.Fill(floor, theme.Track);
            using var foot = Shapes.Box(new(Extent.Left, -63, Extent.Right, 63), 34);
            Mould.Ground(canvas, foot, Height);
            canvas.Moved(0, Height, () => canvas.Fill(foot, theme.Belt.Outline));
            canvas.Moved(0, Height - 5, () => canvas.Fill(foot, theme.Belt.Shadow));
            canvas.Line(body, theme.Belt.Outline, 4);
            canvas.Fill(body, theme.Belt.Specular.Mix(theme.Belt.Tint, 0.35f), theme.Belt.Tint);
            Mould.Edge(canvas, body, theme.Belt, 3.5f);

            using var display = Shapes.Box(Display, 24);
            Mould.Well(canvas, display, Mould.Dusk.Light(0.04f), theme.Belt.Specular, 5);
            using var trough = Shapes.Box(Trough, 0, 28, 28, 28);
            Mould.Well(canvas, trough, theme.Track, theme.Belt.Specular, 5);
            using var chute = Shapes.Box(new(-HalfChute + 2, Extent.Top, HalfChute - 2, 0), 0, 0, 0, 0);
            canvas.Fill(chute, theme.Track);

            using var up = Shapes.Polyline(new(-20, 10), new(0, -10), new(20, 10));
            canvas.Line(up, theme.TrackMark.Light(0.12f), 10);
            for (var x = 110f; x < Trough.Right - 30; x += 100)
            {
                using var arrow = Shapes.Polyline(new(x + 7, -13), new(x - 7, 0), new(x + 7, 13));
                canvas.Line(arrow, theme.TrackMark, 8);
            }
        });

    /// <summary>One leaf of the chute's doors.</summary>
    public static Recipe Door => new("unloader.door", new(HalfChute, 22), 14, 0, (canvas, r) =>
        {
            using var leaf = Shapes.Box(new(1, 0, r.Right - 1, 16), 5);
            Mould.Solid(canvas, leaf, Theme.Gold, 6, 1.5f);
        });

    /// <summary>The white lamp that stands for one conveyor slot on the counter; tinted when drawn.</summary>
    public static Recipe Lamp(bool isTaken) => new($"unloader.lamp.{isTaken}", new(22, 22), 2, 0, (canvas, r) =>
        {
            using var lamp = Shapes.Box(r.Grown(isTaken ? -1.5f : -3.5f), 5);
            if (isTaken)
                canvas.Fill(lamp, SKColors.White);
            else
                canvas.Line(lamp, SKColors.White, 3.5f);
        });
}
