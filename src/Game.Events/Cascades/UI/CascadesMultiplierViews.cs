using System.Numerics;
using Core.Animators;
using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.Cascades;

/// <summary>The golden badge of the multiplier in force.</summary>
sealed class CascadesActiveMultiplierView : Slice
{
    const float ChangeSeconds = 0.3f;

    static readonly Sprite Plate = EventArt.Slab(Toy.Brass),
        Pill = KitArt.Badge(Toy.Flame);

    readonly Label _text;

    /// <param name="isSmall">Whether it is a pill for the widget instead of a plate.</param>
    public CascadesActiveMultiplierView(bool isSmall = false)
        : base(isSmall ? Pill : Plate)
    {
        IgnoresPointer = true;
        FixedSize = isSmall ? new(72, 56) : new(190, 150);
        _text = new()
        {
            Style = new(isSmall ? 34 : 72, true),
            MaxLines = 1,
            Language = Locale.EN.Code(),
            Ink = new(Color.White, Lettering.RimColor.ToColor()),
            Place = Place.Fill(4, 0, 4, isSmall ? 0 : 12),
        };
        Add(_text);
    }

    public int Multiplier { get; private set; }

    public void Show(int multiplier)
    {
        Multiplier = multiplier;
        _text.SetLiteral("x{0}", multiplier);
        Object.Scale = Vector3.One;
    }

    /// <summary>Flips the badge over to another multiplier.</summary>
    public async Task PlayChangeAnimation(int multiplier, CancellationToken ct)
    {
        var loop = Object.Scene!.Loop;
        await loop.Play(ChangeSeconds / 2, t => Object.Scale = new(1 - t, 1 + 0.2f * t, 1), Ease.InQuad, ct);
        Show(multiplier);
        await loop.Play(ChangeSeconds / 2, t => Object.Scale = new(t, 1.2f - 0.2f * t, 1), Ease.OutQuad, ct);
    }
}

/// <summary>All multipliers in a row, with the badge on the one in force. Clicking it explains them.</summary>
sealed class CascadesMultiplierBarView : Pressable
{
    const float Width = 960,
        SlideSeconds = 0.5f;

    static readonly IFlyProcessor[] Flight =
    [
        new LerpFlyProcessor(
            new()
            {
                Time = 0.35f,
                Easing = Ease.InQuad,
                ScaleCurveXY = Curve.Line(1, 0.6f),
            }
        ),
    ];

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly IFlySystem _fly = null!;

    readonly Slice _basin = new(EventArt.Basin(EventLook.Cascades));
    readonly List<Label> _cells = [];
    readonly CascadesActiveMultiplierView _badge = new() { Place = Place.Center() },
        _copy = new() { Place = Place.Center() };
    IReadOnlyList<int> _multipliers = [];

    public CascadesMultiplierBarView()
    {
        FixedSize = new(Width, 130);
        Add([_basin, _badge, _copy]);
        Clicked = ShowMultiplierInfo;
    }

    public int ActiveMultiplier => _badge.Multiplier;

    int ActiveIndex => _multipliers.ToList().IndexOf(ActiveMultiplier);

    public void Initialize(IReadOnlyList<int> multipliers, int activeMultiplier)
    {
        _multipliers = multipliers;
        _copy.Object.IsActiveSelf = false;
        while (_cells.Count < multipliers.Count)
        {
            _cells.Add(
                new()
                {
                    Style = new(56, true),
                    MaxLines = 1,
                    Language = Locale.EN.Code(),
                }
            );
            _basin.Add(_cells[^1]);
        }
        foreach (var (index, cell) in _cells.Index())
        {
            cell.Object.IsActiveSelf = index < multipliers.Count;
            if (index >= multipliers.Count)
                continue;
            cell.Place = Place.Center(Width / multipliers.Count, 100, XOf(index));
            cell.SetLiteral("x{0}", multipliers[index]);
        }
        _badge.Show(activeMultiplier);
        _badge.Object.Position = new(XOf(Math.Max(0, ActiveIndex)), 0, 0);
    }

    /// <summary>Moves the badge to the next multiplier, if there is one.</summary>
    public async Task IncreaseActiveMultiplier(CancellationToken ct)
    {
        var index = ActiveIndex;
        if (index < 0 || index == _multipliers.Count - 1)
            return;
        await _badge.PlayChangeAnimation(_multipliers[index + 1], ct);
        await Object.Scene!.Loop.Play(
            SlideSeconds,
            t => _badge.Object.Position = new(float.Lerp(XOf(index), XOf(index + 1), t), 0, 0),
            Ease.OutCubic,
            ct
        );
    }

    /// <summary>Flies a copy of the badge to an element.</summary>
    public Task PlayApply(Element target, CancellationToken ct)
    {
        _copy.Show(ActiveMultiplier);
        var (from, to) = (new AnimationTargetTransform(_badge.Object), new AnimationTargetTransform(target.Object));
        return _fly.Play(_copy.Object, from, to, Flight, 0, ct);
    }

    // The badge moves by an offset, which is not mirrored.
    protected override void ArrangeChildren(bool mirror) => base.ArrangeChildren(mirror: false);

    float XOf(int index) => Width * ((index + 0.5f) / Math.Max(1, _multipliers.Count) - 0.5f);

    void ShowMultiplierInfo() =>
        _tooltips.Show(TooltipModel.CreateTextTooltip(_badge.Object, new("multiplier.desc"), TooltipPosition.Above));
}

sealed class CascadesInjection(CascadesModel model, string key, string rootID, int order)
    : UIModuleInjection(key, rootID, model.ID, order)
{
    public CascadesModel CascadesModel => model;
}

/// <summary>Tells the player on the lose screen which multiplier would be lost.</summary>
sealed class CascadesLoseScreenInjection : UIModule<CascadesInjection>
{
    readonly StakeRow _row = new(CascadesArt.Emblem);

    protected override Element Build() => _row;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _row.Text.Set("cascades.lose", Injection.CascadesModel.CurrentMultiplier);
        return Task.CompletedTask;
    }
}
