using System.Numerics;
using Engine.Graphics;

namespace Game.Competitions.Battlepass;

/// <summary>One level of the ladder: its free rewards, its stop on the belt, and its premium rewards.</summary>
sealed class BattlepassLineItemView : Element, IDrawn
{
    public const float Height = 196;

    const float BeltWidth = 130,
        FillWidth = 36,
        Margin = 10;

    static readonly Sprite Reached = BattlepassArt.Stop(reached: true),
        Next = BattlepassArt.NextStop,
        Ahead = BattlepassArt.Stop(reached: false);

    [Inject]
    readonly DependencyContainer _container = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly Row _free =
            new()
            {
                Gap = 8,
                Align = Align.Stretch,
                Place = Half(0),
            },
        _premium =
            new()
            {
                Gap = 8,
                Align = Align.Stretch,
                Place = Half(0.5f),
            };
    readonly Picture _stop = new() { Place = Place.Center(110, 110) };
    readonly Label _number = new()
    {
        Style = new(48, true),
        MaxLines = 1,
        Ink = new(Color.White, Lettering.RimColor.ToColor()),
        Place = Place.Fill(10, 0, 10, 12),
    };
    readonly Func<float> _position;
    bool _isLast;

    /// <param name="position">Returns how far the belt is filled, in levels from the first stop.</param>
    public BattlepassLineItemView(Func<float> position)
    {
        _position = position;
        _stop.Add(_number);
        Add([_free, _stop, _premium]);
    }

    public int Index { get; private set; }

    /// <summary>The distance to the last level reached: 0 for that level, 1 for the next, negative for earlier ones.</summary>
    int Distance => Index - (int)_position();

    public IEnumerable<BattlepassRewardItemView> PremiumCells => CellsOf(_premium).Where(cell => cell.IsActive);

    /// <inheritdoc cref="BattlepassRewardItemView.Show"/>
    public void Show(BattlepassGlobalModel pass, int index, bool isPaidShown, ISet<string> offered)
    {
        Index = index;
        _isLast = index == pass.Table.Levels.Count - 1;
        _number.SetLiteral("{0}", index + 1);
        UpdateStop();
        Fill(_free, pass.GetCells(0, index));
        Fill(_premium, pass.GetCells(1, index));

        void Fill(Row line, IReadOnlyList<BattlepassRewardItemModel> cells)
        {
            while (CellsOf(line).Count() < cells.Count)
            {
                var view = new BattlepassRewardItemView();
                line.Add(view);
                _container.InjectTree(view.Object);
            }
            foreach (var (i, view) in CellsOf(line).Index())
            {
                view.Object.IsActiveSelf = i < cells.Count;
                if (i < cells.Count)
                    view.Show(pass, cells[i], isPaidShown, offered);
            }
        }
    }

    public void UpdateStop()
    {
        _stop.Sprite = Distance switch
        {
            <= 0 => Reached,
            1 => Next,
            _ => Ahead,
        };
        var side = Distance == 0 ? 128 : 110;
        _stop.Place = Place.Center(side, side);
    }

    /// <summary>Bounces the stop, which the belt has just reached.</summary>
    public Task AnimateLevelUp() =>
        _loop.Play(
            0.4f,
            t => _stop.Object.Scale = new(new Vector2(1 + 0.35f * MathF.Sin(t * MathF.PI)), 1),
            Ease.OutQuad
        );

    public void Draw(Painter painter)
    {
        // Neighboring rows overlap by a unit, so that no seam shows between them.
        painter.Fill(new((Size.X - BeltWidth) / 2, 0), new(BeltWidth, Size.Y + 1), Theme.Light.Belt.Tint.ToColor());
        painter.Fill(
            new((Size.X - BeltWidth) / 2 + 12, 0),
            new(BeltWidth - 24, Size.Y + 1),
            Theme.Light.Track.ToColor()
        );
        var from = Index == 0 ? 0.5f : 0;
        var to = Math.Clamp(_position() - Index + 0.5f, 0, _isLast ? 0.5f : 1);
        if (to > from)
            painter.Fill(
                new((Size.X - FillWidth) / 2, from * Size.Y),
                new(FillWidth, (to - from) * Size.Y + 1),
                Toy.Brass.Tint.ToColor()
            );
    }

    static Place Half(float start) =>
        new(
            new(start, 0),
            new(start + 0.5f, 1),
            new(0.5f),
            new((start == 0 ? -1 : 1) * (BeltWidth / 4 + Margin), 0),
            new(-BeltWidth / 2 - 2 * Margin, -2 * Margin)
        );

    static IEnumerable<BattlepassRewardItemView> CellsOf(Row line) =>
        line.Object.Children.Select(child => child.Get<BattlepassRewardItemView>()).OfType<BattlepassRewardItemView>();
}
