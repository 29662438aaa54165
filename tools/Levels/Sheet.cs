using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Testing;
using Kernel.Tests.Session;
using Kernel.View;
using SkiaSharp;

namespace Levels;

/// <summary>Draws many levels side by side, as the game shows them.</summary>
static class Sheet
{
    const int Columns = 10, Width = 270, Height = 400;

    public static void Draw(IReadOnlyList<LevelFile> levels, string output)
    {
        var columns = Math.Min(Columns, levels.Count);
        var rows = (levels.Count + columns - 1) / columns;
        using var sheet = SKSurface.Create(new SKImageInfo(columns * Width, rows * Height));
        for (var i = 0; i < levels.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            using var picture = Draw(levels[i]);
            sheet.Canvas.DrawImage(picture, column * Width, row * Height, SKSamplingOptions.Default);
        }
        using var image = sheet.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        using var file = File.Create(output);
        png.SaveTo(file);
    }

    static SKImage Draw(LevelFile file)
    {
        using var session = new TestSession(file.Read());
        session.BeginStill();

        var scene = session.Get<ViewManager>().Scene;
        var size = session.Level.Bounds.Size;
        scene.Camera.Object.Position = session.Level.Bounds.Center;
        scene.Camera.HalfHeight = Math.Max(size.Y, size.X * 1440 / 1020) / 2;
        scene.View.Place = Place.Fill(30, 60, 30, 420);
        session.Host.Canvas.Add(new Backdrop());
        session.Host.Canvas.Add(scene.View);
        session.Host.Canvas.Add(new Label(file.Name, TextKind.Title) { Place = Place.Top(100, 10) });
        session.Host.Step();
        using var view = SKSurface.Create(new SKImageInfo(Width, (int)(Width * Canvas.Design.Y / Canvas.Design.X)));
        session.Host.Host.Draw(view.Canvas, new(Width, Width * Canvas.Design.Y / Canvas.Design.X));
        return view.Snapshot(SKRectI.Create(Width, Height));
    }
}
