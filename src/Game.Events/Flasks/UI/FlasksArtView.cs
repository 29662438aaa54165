using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Game.Meta.LiveOps;

namespace Game.Events.Flasks;

/// <summary>The great flask, with one layer per solved stage, and the owl who watches it.</summary>
sealed class FlasksArtView : Element
{
    const float CompletionSeconds = 1,
        SloshDegrees = 22;

    [Inject]
    readonly Loop _loop = null!;

    readonly Element _flask = new() { Place = EventFrame.At(540, 752, 420, 480) with { Pivot = new(0.5f, 0) } };
    readonly Element _liquid = new()
    {
        Place = Place.Center(2 * FlasksArt.Belly, 2 * FlasksArt.Belly, 0, -FlasksArt.BellyDrop),
    };
    readonly IdleFigure _owl = new(FlasksArt.Owl(Stance.Wave), FlasksArt.Owl(Stance.Cheer))
    {
        Place = EventFrame.At(200, 590, 280, 336),
    };
    readonly List<Picture> _layers = [];

    public FlasksArtView()
    {
        IgnoresPointer = true;
        _flask.Add([
            new Picture(FlasksArt.GreatBack),
            _liquid,
            new Picture(FlasksArt.GreatFront),
            new IdleFigure(FlasksArt.Bubbles) { Bob = 8, Place = Place.Center(0, 0, 0, 200) },
            Mouth,
        ]);
        Add([_flask, _owl]);
    }

    /// <summary>Where the colors land.</summary>
    public Element Mouth { get; } = new() { Place = Place.Center(10, 10, 0, 200) };

    public void Show(int solved, int count)
    {
        while (_layers.Count < count)
        {
            _layers.Add(new() { Place = Place.Fill() with { Pivot = new(0.5f, 0) } });
            _layers[^1].Object.MoveTo(_liquid.Object, 0);
        }
        foreach (var (index, layer) in _layers.Index())
        {
            layer.Sprite = index < solved ? (Sprite)FlasksArt.Layer(index, count) : null;
            layer.Object.Scale = Vector3.One;
        }
        _liquid.Object.Angle = 0;
        _owl.Object.Position = default;
        _owl.Sprite = FlasksArt.Owl(solved == count ? Stance.Cheer : Stance.Wave);
    }

    /// <summary>Lets the newest layer rise and slosh, and then the owl cheer.</summary>
    public async Task Pour(int solved, int count, CancellationToken ct)
    {
        Show(solved, count);
        var layer = _layers[solved - 1];
        var hidden = (solved - 1f) / solved;
        await _loop.Play(CompletionSeconds, Slosh, Ease.Linear, ct);
        _owl.Sprite = FlasksArt.Owl(Stance.Cheer);
        await _loop.Play(CompletionSeconds, Hop, Ease.Linear, ct);
        Show(solved, count);

        void Slosh(float t)
        {
            layer.Object.Scale = new(new Vector2(float.Lerp(hidden, 1, Ease.OutCubic(Math.Min(1, 2 * t)))), 1);
            _liquid.Object.Angle = SloshDegrees * (1 - t) * MathF.Sin(t * 2.5f * MathF.Tau);
        }

        void Hop(float t) => _owl.Object.Position = new(0, 50 * (1 - t / 2) * MathF.Abs(MathF.Sin(t * MathF.Tau)), 0);
    }

    /// <summary>Makes the glass give way as a color lands in it.</summary>
    public void Gulp() =>
        _loop
            .Play(
                0.2f,
                t => _flask.Object.Scale = new(1.04f - 0.04f * t, 0.96f + 0.04f * t, 1),
                Ease.OutQuad,
                target: _flask
            )
            .Forget();
}

/// <summary>The layer in which flasks and their colors fly.</summary>
sealed class FlasksTrails : Element
{
    /// <summary>The distance between the dots of a tail, close enough to look like liquid.</summary>
    const float TailStep = 12;

    static readonly Sprite Dot = ParticleArt.Puff;

    [Inject]
    readonly Loop _loop = null!;

    readonly UIParticleSystem _tails = new(Dot, 512) { IsWorldSpace = true };

    public FlasksTrails()
    {
        IgnoresPointer = true;
        Add(_tails);
    }

    /// <param name="arc">How far the middle of the way is bent aside and up.</param>
    /// <param name="tail">The color of the liquid that it trails, or <c>null</c> for none.</param>
    public async Task Fly(
        Sprite sprite,
        Element from,
        Element to,
        float seconds,
        CancellationToken ct,
        Vector2 arc = default,
        Color? tail = null
    )
    {
        var picture = new Picture(sprite) { Place = Place.Center() };
        var last = from.Object.WorldPosition().AsVector2();
        Add(picture);
        try
        {
            Move(0);
            await _loop.Play(seconds, Move, Ease.InOutSine, ct);
        }
        finally
        {
            picture.Object.Destroy();
        }

        void Move(float t)
        {
            var start = from.Object.WorldPosition().AsVector2();
            var end = to.Object.WorldPosition().AsVector2();
            var at = Vector2.Lerp(start, end, t) + arc * (4 * t * (1 - t));
            picture.Object.SetWorldPosition(new(at, 0));
            if (tail is not { } color)
                return;
            var count = MathF.Ceiling(Vector2.Distance(last, at) / TailStep);
            for (var i = 1; i <= count; i++)
                _tails.Particles.Add(
                    new()
                    {
                        Position = Vector2.Lerp(last, at, i / count) * new Vector2(1, -1),
                        Size = 44,
                        Seconds = 0.25f,
                        Color = color,
                    }
                );
            last = at;
        }
    }
}
