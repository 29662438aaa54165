using System.Numerics;
using Engine.Graphics;

namespace Game.Events.Digger;

/// <summary>The tablet, with a socket for each gem of the stage and the stage's carvings.</summary>
sealed class DiggerMainFramesPanelUI : Element
{
    readonly DiggerBoard _board = new(new(9, 4)) { Place = Place.Center(600, 270, 0, -16) };
    readonly Dictionary<string, DiggerMainFrameUI> _frames = [];

    public DiggerMainFramesPanelUI() => Add([new Picture(DiggerArt.Tablet), _board]);

    public float CellSize => _board.CellSize;

    public DiggerMainFrameUI? GetFrame(string? key) => key == null ? null : _frames.GetValueOrDefault(key);

    public void Initialize(DiggerModel digger)
    {
        var tablet = digger.GetFrames();
        _frames.Clear();
        _board.Reset(tablet.Size);
        foreach (var (index, decor) in tablet.Decors.Index())
        {
            var view = new DiggerPiece(DiggerArt.Find(decor.Sprite), AngleOf(decor.Angle));
            _board.Lay(view, $"decor_{index}", decor.FramePosition, decor.Size);
        }
        foreach (var frame in tablet.Frames)
        {
            var kind = (DiggerGemConfig)digger.Config.Balance.FindKind(digger.Record.GetObjectData(frame.Key))!;
            var isFlipped = frame.Size.X > frame.Size.Y && frame.Position.X < tablet.Size.X / 2;
            var angle = (frame.Size == kind.Size ? 0 : 90) + (isFlipped ? 180 : 0);
            var view = new DiggerMainFrameUI(kind, angle, frame.IsUnlocked);
            _frames[frame.Key] = _board.Lay(view, $"frame_{frame.Key}", frame.Position, frame.Size);
        }
    }

    static int AngleOf(DiggerDecorAngle angle) =>
        angle switch
        {
            DiggerDecorAngle.Right => 270,
            DiggerDecorAngle.Left => 90,
            DiggerDecorAngle.Flip => 180,
            _ => 0,
        };
}

/// <summary>A socket, and its gem once that has been found.</summary>
sealed class DiggerMainFrameUI : DiggerPiece
{
    const int SparkCount = 10;

    readonly DiggerPiece _gem;

    public DiggerMainFrameUI(DiggerGemConfig kind, int angle, bool isUnlocked)
        : base(DiggerArt.Find(kind.FrameSprite), angle)
    {
        Add(_gem = new(DiggerArt.Find(kind.Sprite), angle));
        _gem.Object.IsActiveSelf = isUnlocked;
    }

    /// <summary>Shows the gem in a ring of sparks.</summary>
    public void UnlockAnimation()
    {
        _gem.Object.IsActiveSelf = true;
        var sparks = new UIParticleSystem(ParticleArt.Spark, SparkCount);
        Add(sparks);
        for (var i = 0; i < SparkCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / SparkCount);
            var way = new Vector2(cos, sin);
            sparks.Particles.Add(
                new()
                {
                    Position = way * Size / 2,
                    Velocity = way * 170,
                    Size = 40 + i % 2 * 26,
                    Seconds = 0.5f,
                    Color = Color.White,
                }
            );
        }
    }
}
