using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Kernel.Art;
using Kernel.Blocks;

namespace Game.Core.UI;

/// <summary>The win animation: a full container in rays of light, with jumping blocks and confetti.</summary>
public sealed class Celebration : Element
{
    const float PopSeconds = 0.35f,
        PopEvery = 0.06f,
        RaysSpeed = 9;
    const int Strips = 90;

    static readonly Sprite Rays = new(ParticleArt.Rays with { Detail = 0.5f }),
        Tray = new(ResultArt.Tray);
    static readonly Sprite Paper = new(ParticleArt.Confetti);

    static readonly (BlockColorPalette Color, BlockShape Shape, Vector2 At, float Angle)[] Blocks =
    [
        (BlockColorPalette.Cherry, BlockShape.Box, new(-275, 150), 18),
        (BlockColorPalette.Sky, BlockShape.Cylinder, new(280, 185), -14),
        (BlockColorPalette.Clover, BlockShape.Triangular, new(-290, -125), -10),
        (BlockColorPalette.Rose, BlockShape.Box, new(285, -110), -18),
    ];

    [Inject]
    readonly Random _random = null!;
    readonly Picture _rays = new(Rays, 1800)
    {
        Place = Place.Center(),
        Tint = Theme.Gold.Specular.Alpha(0.7f).ToColor(),
    };
    readonly List<Picture> _jumping = [];
    readonly Particles _paper = new(Paper) { Gravity = new(0, 1100) };
    float _age;

    public Celebration()
    {
        Add(_rays);
        Jump(Tray, default, 0);
        foreach (var (color, shape, at, angle) in Blocks)
            Jump(new(theme => BlockArt.Block(theme, color, shape)), at, angle);
        var middle = new Element { Place = Place.Center() };
        middle.Object.Add(_paper);
        Add(middle);
    }

    public void Begin()
    {
        _age = 0;
        Alpha = 1;
        for (var i = 0; i < Strips; i++)
        {
            var tone = Blocks[i % Blocks.Length].Color.Tone;
            _paper.Add(
                new()
                {
                    Velocity = new(Between(-750, 750), Between(-1350, -300)),
                    Size = Between(30, 52),
                    Angle = Between(0, 360),
                    Spin = Between(-500, 500),
                    Seconds = Between(1.2f, 2.4f),
                    Color = (i % 3 == 0 ? tone.Specular : tone.Tint).ToColor(),
                }
            );
        }
    }

    protected override void Update(float dt)
    {
        _age += dt;
        _rays.Object.Angle = -_age * RaysSpeed;
        for (var i = 0; i < _jumping.Count; i++)
            _jumping[i].Object.Scale = new(
                new Vector2(Ease.OutBack(Math.Clamp((_age - i * PopEvery) / PopSeconds, 0, 1))),
                1
            );
    }

    void Jump(Sprite sprite, Vector2 at, float angle)
    {
        var picture = new Picture(sprite) { Place = Place.Center(0, 0, at.X, at.Y) };
        picture.Object.Angle = angle;
        _jumping.Add(picture);
        Add(picture);
    }

    float Between(float min, float max) => min + (max - min) * _random.NextSingle();
}
