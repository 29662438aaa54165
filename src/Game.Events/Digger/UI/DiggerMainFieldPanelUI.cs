using System.Numerics;
using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.Digger;

/// <summary>The field: its floor, the gems and bonuses still in the ground, and a clod on each closed cell.</summary>
sealed class DiggerMainFieldPanelUI : Element
{
    const float Rim = 18;

    readonly DiggerBoard _board = new(new(6, 4)) { Place = Place.Fill(Rim) };
    readonly Dictionary<string, DiggerPiece> _objects = [];
    readonly Dictionary<Position2Int, DiggerFieldCellUI> _cells = [];

    public DiggerMainFieldPanelUI() => Add(_board);

    public float CellSize => _board.CellSize;

    public DiggerPiece? GetFieldObject(string? key) => key == null ? null : _objects.GetValueOrDefault(key);

    public DiggerFieldCellUI? GetCellUI(Position2Int position) => _cells.GetValueOrDefault(position);

    public void Initialize(DiggerModel digger, Action<DiggerFieldCellUI> clicked)
    {
        _objects.Clear();
        _cells.Clear();
        _board.Reset(digger.FieldSize);
        _board.Root.Add(new Slice(EventArt.Basin(EventLook.Digger)) { Place = Place.Fill(-Rim) });
        _board.Root.Add(new GridBackground(digger.FieldSize));
        foreach (var data in digger.Record.FieldObjects.Values.Where(data => !data.IsUnlocked))
        {
            var kind = digger.Config.Balance.FindKind(data)!;
            var sprite = DiggerArt.Find(kind.Sprite);
            var view =
                data.ObjectType == DiggerFieldObjectType.Gem
                    ? new DiggerPiece(sprite, data.Size == kind.Size ? 0 : 90)
                    : new DiggerFieldBonusUI(sprite);
            _objects[data.Key] = _board.Lay(view, data.Key, data.Position, data.Size);
        }
        foreach (var at in digger.FieldSize.Cells().OrderBy(at => at.Y).Where(at => !digger.GetCell(at).IsUnlocked))
        {
            var cell = _board.Lay(new DiggerFieldCellUI(at), $"cell_{at.X}_{at.Y}", at, Position2Int.One);
            cell.Clicked = () => clicked(cell);
            _cells[at] = cell;
        }
    }

    sealed class GridBackground(Position2Int grid) : Element, IDrawn
    {
        static readonly Sprite Floor = DiggerArt.Floor;

        public void Draw(Painter painter)
        {
            var cell = new Vector2(Size.X / grid.X);
            for (var y = 0; y < grid.Y; y++)
            for (var x = 0; x < grid.X; x++)
                painter.Draw(Floor, new Vector2(x, y) * cell, cell);
        }
    }
}

sealed class DiggerFieldBonusUI(Sprite? sprite) : DiggerPiece(sprite)
{
    public void SetMultiplier(int multiplier) => Add(new DiggerMultiplierView(38) { Value = multiplier });
}

/// <summary>The clod on a closed cell.</summary>
sealed class DiggerFieldCellUI : Pressable
{
    const float SwingSeconds = 0.1f,
        BurstSeconds = 0.16f,
        CrumbSeconds = 0.55f;

    static readonly Sprite[] Clods = [.. Enumerable.Range(0, 4).Select(kind => (Sprite)DiggerArt.Clod(kind))];
    static readonly Sprite Pickaxe = DiggerArt.Pick,
        Crumb = DiggerArt.Crumb;

    readonly Picture _clod;

    public DiggerFieldCellUI(Position2Int position)
    {
        Position = position;
        var kind = (position.X * 7 + position.Y * 5 + position.X * position.Y * position.Y / 2) % Clods.Length;
        Add(_clod = new(Clods[kind]));
    }

    public Position2Int Position { get; }

    // The press must not shrink the clod, which would show what lies under it.
    public override void OnPointer(in PointerEvent e, bool inside)
    {
        if (e.Kind == PointerKind.Up && inside)
            Press();
    }

    /// <summary>Swings a pick and bursts the clod. The crumbs go on falling after the task has ended.</summary>
    public async Task UnlockAnimation(Loop loop, CancellationToken ct)
    {
        IgnoresPointer = true;
        IsInteractable = false;
        Sorting = UISortingLayer.UIOverlay;
        var pick = new Picture(Pickaxe)
        {
            Place = Place.At(1, 0, Size.X, Size.Y, Size.X * 0.3f, Size.Y * 0.3f) with { Pivot = new(0.3f, 0.1f) },
        };
        var crumbs = new UIParticleSystem(Crumb, 12);
        Add([crumbs, pick]);
        await loop.Play(SwingSeconds, t => pick.Object.Angle = 20 + 75 * t, Ease.InQuad, ct);

        crumbs.Particles.Gravity = new(0, 2400);
        foreach (var (x, y, size) in Toy.Strewn(12, new(-1, -1, 1, 1)))
            crumbs.Particles.Add(
                new()
                {
                    Position = new Vector2(x, y) * Size * 0.3f,
                    Velocity = new(x * 380, y * 260 - 480),
                    Size = 24 + size * 26,
                    Spin = x * 600,
                    Seconds = CrumbSeconds,
                    Color = Color.White,
                }
            );
        await loop.Play(BurstSeconds, Burst, Ease.OutQuad, ct);
        HideLater().Forget();

        void Burst(float t)
        {
            _clod.Object.Scale = new(new Vector2(1 - t), 1);
            pick.Alpha = 1 - t * t;
        }

        async Task HideLater()
        {
            await loop.Delay(CrumbSeconds - BurstSeconds, ct);
            Object.IsActiveSelf = false;
        }
    }
}

/// <summary>The digs in hand. Bought ones fly to it.</summary>
sealed class DiggerScoreView : Element
{
    readonly Label _count = new(TextKind.Value) { MaxLines = 1, Place = Place.Fill(70, 0, 20, 0) };
    readonly StateAnimator _bounce;

    public DiggerScoreView()
    {
        FixedSize = new(300, 130);
        var chip = new Slice(EventArt.Chip(EventLook.Digger.Deck.Deep(0.08f))) { Place = Place.Fill(50, 22, 0, 22) };
        var pick = new Picture(DiggerArt.Pick)
        {
            Place = Place.At(0, 0.5f, 130, 130) with { Pivot = new(0.5f), Position = new(65, 0) },
        };
        chip.Add(_count);
        Add([chip, pick]);
        _bounce = FlyReactionBase.AddBounce(pick.Object);
        pick.Object.Add(new FlyReaction(DiggerManager.Digs) { Animator = _bounce, UseAnchors = true });
    }

    public int Digs
    {
        get;
        set
        {
            field = value;
            _count.SetLiteral("{0}", value);
        }
    }

    public void AnimateCurrencySpend() => _bounce.SetTrigger(FlyReactionBase.REACT);
}
