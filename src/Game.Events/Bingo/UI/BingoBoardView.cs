using System.Numerics;
using Engine.Graphics;

namespace Game.Events.Bingo;

/// <summary>The card in its frame of lamps: tiles, the lines above them, and stamps and keys on top.</summary>
sealed class BingoBoardView : Element
{
    const float Side = 720,
        Margin = 52,
        Gap = 12;

    readonly Element _tiles = new() { Place = Place.Fill(Margin) },
        _overlays = new() { Place = Place.Fill(Margin), IgnoresPointer = true };

    readonly LampRing _lamps = new();
    readonly UIParticleSystem _sparks = new(BingoArt.Spark) { IgnoresPointer = true };
    readonly List<BingoCellView> _cells = [];

    [Inject]
    readonly Random _random = null!;

    public BingoBoardView()
    {
        FixedSize = new(Side);
        Add([new Picture(BingoArt.Board), _lamps, _tiles, Lines, _overlays, _sparks]);
    }

    public BingoLineLayerView Lines { get; } = new() { Place = Place.Fill(Margin), IgnoresPointer = true };

    /// <summary>The cells by index.</summary>
    public IReadOnlyList<BingoCellView> Cells => _cells;

    public void SpawnCells(IEnumerable<BingoCellModel> cells, int size, Action<BingoCellModel> selected)
    {
        foreach (var old in _cells)
        {
            old.Overlay.Object.Destroy();
            old.Object.Destroy();
        }
        _cells.Clear();
        var pitch = (Side - 2 * Margin) / size;
        foreach (var cell in cells)
        {
            var view = new BingoCellView(cell, pitch - Gap) { Clicked = () => selected(cell) };
            var corner = new Vector2(cell.Index % size * pitch + Gap / 2, -(cell.Index / size * pitch + Gap / 2));
            view.Place = view.Overlay.Place = Place.At(0, 1, pitch - Gap, pitch - Gap, corner.X, corner.Y);
            _tiles.Add(view);
            _overlays.Add(view.Overlay);
            _cells.Add(view);
        }
    }

    /// <summary>Lets the lamps chase each other for at least this long.</summary>
    public void Chase(float seconds) => _lamps.Remaining = Math.Max(_lamps.Remaining, seconds);

    public void Sparkle(BingoCellView cell)
    {
        var offset = cell.Corner + cell.Size / 2 - _tiles.Size / 2;
        _sparks.Particles.Burst(
            offset with
            {
                Y = -offset.Y,
            },
            12,
            Toy.Brass.Specular.ToColor(),
            _random,
            speed: 420,
            size: 44
        );
    }

    /// <summary>The lines are drawn from the left in every language.</summary>
    protected override void ArrangeChildren(bool mirror) => base.ArrangeChildren(mirror: false);

    sealed class LampRing : Element, IDrawn
    {
        const int PerSide = 8;
        const float StepsPerSecond = 16;

        static readonly Sprite Lit = BingoArt.Lamp(isLit: true),
            Dark = BingoArt.Lamp(isLit: false);

        /// <summary>The seconds for which the lamps still chase.</summary>
        public float Remaining { get; set; }

        public void Draw(Painter painter)
        {
            var step = (int)(Remaining * StepsPerSecond);
            for (var i = 0; i < 4 * PerSide; i++)
            {
                var onTop = new Vector2(-280 + i % PerSide * 80, -340);
                var center = Size / 2 + Vector2.Transform(onTop, Matrix3x2.CreateRotation(i / PerSide * MathF.PI / 2));
                var isLit = Remaining > 0 ? (i + step) % 4 < 2 : i % 2 == 1;
                painter.Draw(isLit ? Lit : Dark, center - Lit.Size / 2, Lit.Size);
            }
        }

        protected override void Update(float dt) => Remaining = Math.Max(0, Remaining - dt);
    }
}
