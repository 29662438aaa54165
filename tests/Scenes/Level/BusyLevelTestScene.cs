using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Kernel.Art;
using Kernel.Blocks;

namespace Scenes;

/// <summary>The most a level ever shows at once. Used to measure frame times.</summary>
public sealed class BusyLevelTestScene : TestScene
{
    public override string About =>
        "40 containers, 360 blocks, 120 blocks on a conveyor of 76 segments, 200 sparks, 12 texts and a window";

    const int Columns = 5,
        Rows = 8,
        BeltColumns = 15,
        BeltRows = 25,
        Riders = 120,
        Sparks = 200,
        Labels = 12;
    const float Segment = BeltArt.Segment / 100,
        TrayScale = 1.25f;

    static readonly (BlockShape Shape, bool Spring)[] Shapes =
    [
        (BlockShape.Box, false),
        (BlockShape.Cylinder, false),
        (BlockShape.Triangular, false),
        (BlockShape.BombCylinder, false),
        (BlockShape.Box, true),
    ];

    readonly Random _random = new(7);
    readonly Dictionary<string, Sprite> _sprites = [];

    public override void Build(DependencyContainer services)
    {
        var canvas = services.Get<Canvas>();
        var level = services.Get<Scene>().Root.AddChild("Level");
        var camera = level.AddChild("Camera").Add(new Camera { HalfHeight = 26 });

        Belt(level);
        for (var row = 0; row < Rows; row++)
        for (var column = 0; column < Columns; column++)
            Tray(level, new(4.65f * (column - (Columns - 1) / 2f), 5.15f * (row - (Rows - 1) / 2f), 0));
        level.AddChild("Sparks").Add(new Fountain(_random));
        level.Children[^1].Position = new(0, 0, -5);

        canvas.Add(new Backdrop());
        canvas.Add(new LevelView(level, camera));
        var texts = new Grid
        {
            Columns = 6,
            Cell = new(160, 110),
            Gap = new(10, 1680),
            Place = Place.Center(),
        };
        for (var i = 0; i < Labels; i++)
            texts.Add(new Label($"x{i * 37}", TextKind.Heading));
        canvas.Add(texts);
        canvas.Add(
            new WindowFrame("Level complete!")
            {
                new Picture(IconArt.Chest, 240),
                new Label("Every tray is full.", TextKind.Heading),
                new Wrap
                {
                    new Button("Triple it", tone: Theme.Gold) { Sign = Sign.Film },
                    new Button("Next"),
                },
            }
        );
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("");
        host.Find<WindowFrame>().Object.IsActiveSelf = false;
        host.Step(60);
        shoot("-open");
    }

    void Tray(SceneObject level, Vector3 at)
    {
        var tray = level.AddChild("Tray");
        (tray.Position, tray.Scale) = (at, new(TrayScale));
        var wanted = BlockColorPalette.All[_random.Next(6)];
        Put(tray, default, Baked("shadow", TrayArt.Shadow)).Stretched = new(300 + 2 * TrayArt.Rim);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            var place = new Vector3(column - 1, 1 - row, -0.1f);
            var joined =
                (column > 0 ? Sides.Left : 0)
                | (column < 2 ? Sides.Right : 0)
                | (row > 0 ? Sides.Top : 0)
                | (row < 2 ? Sides.Bottom : 0);
            var (shape, spring) = Shapes[_random.Next(Shapes.Length)];
            var color = BlockColorPalette.All[_random.Next(6)];
            Put(tray, place, Baked($"frame {wanted.Name} {joined}", theme => TrayArt.Frame(theme, wanted, joined)));
            Put(
                tray,
                place with
                {
                    Z = -0.2f,
                },
                Baked($"pad {wanted.Name} {shape}", theme => TrayArt.Pad(theme, wanted, shape))
            );
            Put(tray, place with { Z = -0.3f }, Block(color, shape, spring));
        }
    }

    void Belt(SceneObject level)
    {
        for (var row = 0; row < BeltRows; row++)
        for (var column = 0; column < BeltColumns; column++)
        {
            var (isTop, isFoot, isLeft, isRight) = (
                row == 0,
                row == BeltRows - 1,
                column == 0,
                column == BeltColumns - 1
            );
            if (!isTop && !isFoot && !isLeft && !isRight)
                continue;
            var bend = (isTop || isFoot) && (isLeft || isRight);
            var turn = !bend
                ? isTop || isFoot
                    ? 0
                    : 90
                : isTop
                    ? isLeft
                        ? 270
                        : 0
                    : isLeft
                        ? 180
                        : 90;
            var at = new Vector3((column - (BeltColumns - 1) / 2f) * Segment, ((BeltRows - 1) / 2f - row) * Segment, 2);
            var piece = bend ? BeltPiece.Bend : BeltPiece.Straight;
            Put(level, at, Baked($"bed {bend} {turn}", theme => BeltArt.Bed(theme, piece, turn)));
            Put(
                level,
                at with
                {
                    Z = 1.9f,
                },
                Baked($"track {bend}", theme => BeltArt.Track(theme, piece))
            ).Object.Angle = -turn;
        }

        var belt = level.AddChild("Riders").Add(new Carousel(new(BeltColumns - 1, BeltRows - 1)));
        for (var i = 0; i < Riders; i++)
        {
            var (shape, spring) = Shapes[_random.Next(Shapes.Length)];
            var rider = Put(belt.Object, new(0, 0, 1), Baked("carriage", BeltArt.Carriage)).Object;
            rider.Scale = new(0.8f);
            Put(rider, new(0, 0, -0.1f), Block(BlockColorPalette.All[_random.Next(6)], shape, spring));
        }
    }

    Sprite Block(BlockColorPalette color, BlockShape shape, bool spring) =>
        Baked($"block {color.Name} {shape} {spring}", theme => BlockArt.Block(theme, color, shape, spring: spring));

    Sprite Baked(string name, Func<Theme, Recipe> recipe) =>
        _sprites.TryGetValue(name, out var sprite) ? sprite : _sprites[name] = new Sprite(recipe);

    static SpriteView Put(SceneObject parent, Vector3 at, Sprite sprite)
    {
        var child = parent.AddChild();
        child.Position = at;
        return child.Add(new SpriteView(sprite));
    }

    /// <summary>Moves its children along a rectangle with round corners.</summary>
    sealed class Carousel(Vector2 segments) : Component
    {
        const float Speed = 2,
            Radius = Segment / 2;

        float _moved;

        protected override void Update(float dt)
        {
            _moved += Speed * dt;
            var riders = Object.Children;
            var (wide, high) = (segments.X * Segment - 2 * Radius, segments.Y * Segment - 2 * Radius);
            var round = 2 * (wide + high) + MathF.Tau * Radius;
            for (var i = 0; i < riders.Count; i++)
            {
                var place = At((_moved + round * i / riders.Count) % round, wide, high);
                riders[i].Position = new(place, 1);
            }
        }

        /// <summary>Returns the point at a distance along the path, clockwise from the upper left corner.</summary>
        static Vector2 At(float way, float wide, float high)
        {
            var (corner, along, down) = (
                new Vector2(-wide / 2, high / 2 + Radius),
                new Vector2(1, 0),
                new Vector2(0, -1)
            );
            for (var side = 0; ; side++)
            {
                var length = side % 2 == 0 ? wide : high;
                if (way <= length)
                    return corner + along * way;
                way -= length;
                corner += along * length;
                const float bend = MathF.PI / 2 * Radius;
                if (way <= bend)
                {
                    var (sin, cos) = MathF.SinCos(way / Radius);
                    return corner + along * sin * Radius + down * (1 - cos) * Radius;
                }
                way -= bend;
                corner += (along + down) * Radius;
                (along, down) = (down, -along);
            }
        }
    }

    /// <summary>Emits sparks continuously to keep their number constant.</summary>
    sealed class Fountain(Random random) : Component
    {
        readonly Particles _sparks = new(ParticleArt.Spark, Sparks);

        protected override void Added() => Object.Add(_sparks);

        protected override void Update(float dt)
        {
            while (_sparks.Count < Sparks)
            {
                var color = BlockColorPalette.All[random.Next(6)].Tone.Specular.ToColor();
                _sparks.Burst(Vector2.Zero, Math.Min(8, Sparks - _sparks.Count), color, random, 1200, 90, 2);
            }
        }
    }
}
