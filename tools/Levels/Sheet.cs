using System.Numerics;
using Engine.Graphics;
using Kernel.Tests.Session;
using Kernel.View;
using SkiaSharp;

namespace Levels;

/// <summary>Draws many levels side by side, as the game shows them.</summary>
static class Sheet
{
    const int Columns = 10,
        Width = 270,
        Height = 400;

    // Margins around the level, in design units.
    const float Side = 30,
        Above = 110,
        Below = 370;

    static readonly Vector2 View = new(Width, Width * CanvasDesign.Portrait.Size.Y / CanvasDesign.Portrait.Size.X);

    /// <param name="levels">The levels with their captions.</param>
    public static void Draw(IReadOnlyList<(LevelFile File, string Words)> levels, string output)
    {
        var columns = Math.Min(Columns, levels.Count);
        var rows = (levels.Count + columns - 1) / columns;
        using var sheet = SKSurface.Create(new SKImageInfo(columns * Width, rows * Height));
        var grounds = Grounds.Find();
        for (var i = 0; i < levels.Count; i++)
        {
            var (row, column) = Math.DivRem(i, columns);
            var (file, words) = levels[i];
            var ground = new Backdrop();
            if (int.TryParse(file.Name, out var number) && grounds.TryGetValue(number, out var colors))
                ground.SetColors(colors.Value2, colors.Value1);
            using var picture = Draw(file, words, ground);
            sheet.Canvas.DrawImage(picture, column * Width, row * Height, SKSamplingOptions.Default);
        }
        Save(sheet, output);
    }

    public static void Save(SKSurface surface, string output)
    {
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 90);
        using var file = File.Create(output);
        png.SaveTo(file);
    }

    static SKImage Draw(LevelFile file, string words, Backdrop ground)
    {
        using var session = new TestSession(file.Read());
        session.BeginStill();

        var scene = session.Get<ViewManager>().Scene;
        var bounds = session.Level.Bounds;
        if (session.Level.ConveyorUnloaderModel is { } unloader)
            bounds = bounds.Encapsulate(ConveyorUnloaderView.BoundsOf(unloader));
        var size = bounds.Size;
        var canvas = session.Host.Canvas;
        var field = CanvasDesign.Portrait.Size - new Vector2(2 * Side, Above + Below);
        scene.Camera.Object.Position = bounds.Center;
        scene.Camera.HalfHeight = Math.Max(size.Y, size.X * field.Y / field.X) / 2;
        scene.View.Place = Place.Fill(Side, Above, Side, Below);
        canvas.Add(ground);
        canvas.Add(scene.View);
        canvas.Add(new Label(words, TextKind.Title) { Place = Place.Top(Above) });
        session.Host.Step();
        using var view = SKSurface.Create(new SKImageInfo((int)View.X, (int)View.Y));
        session.Host.Host.Draw(view.Canvas, View);
        return view.Snapshot(SKRectI.Create(Width, Height));
    }
}
