using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public sealed class LevelViewTests : IDisposable
{
    readonly HeadlessHost _host = new();
    readonly SceneObject _level;
    readonly LevelView _view;
    readonly List<string> _hits = [];

    public LevelViewTests()
    {
        _level = _host.Loop.Scene.Root.AddChild("Level");
        var camera = _level.AddChild("Camera").Add(new Camera { HalfHeight = 8 });
        camera.Object.Position = new(1, 2, 0);
        _view = new LevelView(_level, camera);
        _host.Canvas.Add(_view);
        _host.Step();
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_frontmost_area_is_hit_and_blocks_those_behind_it()
    {
        Put("tray", new(1, 2, 0), new(4));
        var lid = Put("lid", new(1.5f, 2, -1), new(1));
        lid.Object.Angle = 45; // its corner reaches further to the left than its side did

        Hit(new(0, 2, 0));
        Hit(new(0.85f, 2, 0));
        lid.Clicked = null;
        Hit(new(1.5f, 2, 0));
        Hit(new(5, 2, 0));
        _host.Canvas.Add(new Panel { Place = Place.Center(300, 300) });
        _host.Step();
        Hit(new(1.5f, 2, 0));

        Assert.Equal(["tray", "lid"], _hits);
    }

    [Fact]
    public void Positions_convert_between_level_and_view()
    {
        Assert.Equal(CanvasDesign.Portrait.Size / 2, _view.ToViewPoint(new(1, 2, 5)));
        Assert.Equal(new(540, 1920), _view.ToViewPoint(new(1, 10, 0)));
        Assert.Equal(new(1, 10, 3), _view.ToWorld(new(540, 1920), 3));
    }

    [Fact]
    public void Near_things_are_drawn_over_far_ones()
    {
        Draw(new(1, 2, -1), new(0, 0, 200));
        Draw(new(1, 2, 1), new(200, 0, 0));

        Assert.Equal(new Color(0, 0, 200), PixelAt(new(1, 2, 0)));
    }

    [Fact]
    public void Overlapping_things_fade_as_one_picture()
    {
        Draw(new(1, 2, 0), new(200, 0, 0));
        Draw(new(2, 2, 0), new(200, 0, 0));
        _view.Background = painter => painter.Fill(Vector2.Zero, _view.Size, new(0, 200, 0));
        _view.Alpha = 0.5f;

        Assert.Equal(new Color(100, 100, 0), PixelAt(new(0.5f, 2, 0)));
        Assert.Equal(new Color(100, 100, 0), PixelAt(new(1.5f, 2, 0)));
    }

    void Draw(Vector3 at, Color color)
    {
        var box = _level.AddChild();
        (box.Position, box.Scale) = (at, new(20));
        box.Add(new SpriteView(BackdropArt.Plain) { Tint = color });
    }

    Color PixelAt(Vector3 world)
    {
        var pixels = _host.Pixels();
        var point = _view.ToViewPoint(world) / 4;
        return pixels[(480 - (int)point.Y) * 270 + (int)point.X];
    }

    HitArea Put(string name, Vector3 at, Vector2 size)
    {
        var o = _level.AddChild(name);
        o.Position = at;
        return o.Add(new HitArea(size, () => _hits.Add(name)));
    }

    void Hit(Vector3 world) => _host.Click(_view.ToViewPoint(world));
}
