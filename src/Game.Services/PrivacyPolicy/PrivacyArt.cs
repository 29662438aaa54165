using Engine.Graphics;
using SkiaSharp;

namespace Game.Services.PrivacyPolicy;

static class PrivacyArt
{
    /// <summary>A shield in front of a document.</summary>
    public static Recipe Shield => new("privacy.shield", new(360, 280), 24, 0, (canvas, _) =>
        {
            canvas.Turned(-8, new(140, 135), () => DrawDocument(canvas));
            canvas.Put(IconArt.Shield(Theme.Brand, (at, size) => Emblems.Heart(at, size)), 245, 165, 1.9f);
        });

    static void DrawDocument(SKCanvas canvas)
    {
        using var sheet = Shapes.Box(new(45, 16, 235, 250), 22);
        Mould.Solid(canvas, sheet, Tone.Of(0xFFF3D6), 10, 2.5f);
        canvas.Line(new(78, 58), new(160, 58), Theme.Gold.Tint, 18);
        foreach (var (index, right) in ((int[])[200, 186, 200, 150]).Index())
            canvas.Line(new(76, 102 + 36 * index), new(right, 102 + 36 * index), Theme.Steel.Tint, 12);
    }
}
