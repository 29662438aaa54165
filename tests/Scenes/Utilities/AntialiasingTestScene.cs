/*
 * Compares the antialiasing modes on the edges of a tilted square. Build sets up a small level
 * with its own camera and a tab for each mode, and a tab changes the Mode of the component on that
 * camera. Play clicks the tabs by name and takes a picture of each.
 */
using Engine.Graphics;
using Engine.Testing;
using SkiaSharp;

namespace Scenes;

public sealed class AntialiasingTestScene : TestScene
{
    static readonly Recipe Square = new("scene.square", new(8, 8), 0, 0, (canvas, _) => canvas.Clear(SKColors.Navy));
    /// <summary>
    /// These names serve as tab texts, as click targets in Play and as parts of the picture names.
    /// </summary>
    static readonly string[] Modes = Enum.GetNames<Antialiasing.Algorithm>();

    public override string About => "slanted edges in the five antialiasing modes; multisampling needs OpenGL";

    public override void Build(DependencyContainer services)
    {
        var level = services.Get<Scene>().Root.AddChild("Level");
        var camera = level.AddChild("Camera").Add(new Camera { HalfHeight = 10 });
        var antialiasing = camera.Object.Add<Antialiasing>();
        var square = level.AddChild("Square");
        // Upright edges would follow the pixel rows and show no steps, so the square is turned.
        square.Angle = 12;
        square.Add(
            new CustomSpriteRenderer(new(1))
            {
                SpriteInfo = RenderersTestScene.Tessellate(Square, 7, 1),
                Material = new(),
            }
        );

        // The tab's index is cast straight to the enum, which holds as long as its values run from
        // 0 without gaps. GetNames lists them in the order of their values.
        var tabs = new Tabs([.. Modes.Select(TextKey.Literal)])
        {
            Place = Place.At(0.5f, 0.1f, 1000, 110),
            Changed = index => antialiasing.Mode = (Antialiasing.Algorithm)index,
        };
        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(new LevelView(level, camera));
        canvas.Add(tabs);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step();
        foreach (var mode in Modes)
        {
            // No step is needed here, since SaveScreenshots steps a frame before it saves each
            // picture.
            host.Click(mode);
            shoot($"-{mode}");
        }
    }
}
