using System.Numerics;
using Engine.Graphics;

namespace Game.Boosters.UI;

/// <summary>The look of a booster or trick button: an icon in a frame, with the badges of its current state.</summary>
public class BoosterFace : Pressable
{
    public const string ACTIVATE_ANIM = "Activate";
    public const string LOCK_ANIM = "Lock";
    public const string BOUNCE_ANIM = "Bounce";
    const string Idle = "Idle";
    const float Side = 176;
    const float IconSide = 136;

    static readonly Sprite Up = new(theme => KitArt.Booster(theme));
    static readonly Sprite Down = new(theme => KitArt.Booster(theme, ButtonLook.Down));

    readonly Picture _body = new(Up);
    readonly Picture _icon = new() { Place = Place.Center(IconSide, IconSide, 0, 7) };
    readonly Badge _amount = new() { Place = TopRight };
    readonly Badge _freeAmount = new(tone: Theme.Go) { Place = TopRight };
    readonly Badge _unlockLevel = new(tone: Theme.Brand) { Place = Foot };
    readonly Badge _priceValue = new(tone: Theme.Brand) { Place = Foot with { Position = new(14, 4) } };
    readonly Picture _currency = new() { Place = new(new(0, 0.5f), new(0, 0.5f), new(0.5f), new(-12, 0), new(58)) };

    public BoosterFace()
    {
        var padlock = new Picture(IconArt.Lock, 76) { Place = TopRight };
        var crown = new Picture(PrizeArt.Crown) { Place = new(new(0, 1), new(0, 1), new(0.5f), new(18, -6), new(78)) };
        var free = new Badge("trick.free", Theme.Go) { Place = Foot };
        var glow = new PrizeLight { Place = Place.Center(2 * Side, 2 * Side), IgnoresLayout = true };
        var film = CreateSignBadge(Sign.Film, Theme.Gold);
        _priceValue.Add(_currency);
        _body.Add([_icon, padlock, _amount, _freeAmount, film, crown, free, _priceValue, _unlockLevel]);
        Add([glow, _body]);
        States =
        [
            new StateViewActivity(_amount, "available", "Available", "Active"),
            new StateViewActivity(_freeAmount, "vip", "free"),
            new StateViewActivity(free, "vip", "free"),
            new StateViewActivity(crown, "vip"),
            new StateViewActivity(film, "AvailableForAd"),
            new StateViewActivity(glow, "Active"),
            new StateViewActivity(_priceValue, "purchasable", "restock", "Unlocked"),
            new StateViewActivity(padlock, "locked", "Locked"),
            new StateViewActivity(_unlockLevel, "locked", "Locked"),
            new StateView<float>(alpha => _icon.Alpha = alpha) { ["locked", "Locked"] = 0.4f, Default = 1 },
        ];
        Animator = _body.Object.Add(new StateAnimator { IsUnscaled = true });
        Animator.With(new AnimatorState(Idle, 0, _ => Pose(0, 0)));
        AddAnimation(ACTIVATE_ANIM, 0.35f, t => Pose(0.22f * (1 - Ease.OutBack(t)), 0));
        AddAnimation(BOUNCE_ANIM, 0.5f, t => Pose(0.25f * MathF.Abs(MathF.Sin(t * MathF.Tau)) * (1 - t), 0));
        AddAnimation(LOCK_ANIM, 0.4f, t => Pose(0, 9 * MathF.Sin(t * 3 * MathF.Tau) * (1 - t)));
    }

    /// <summary>Takes a booster's state in lower case, or a trick's state by its name.</summary>
    public StateViewContainer States { get; }

    public StateAnimator Animator { get; }

    /// <summary>The number shown in the corner.</summary>
    public int Amount
    {
        get;
        set
        {
            field = value;
            _amount.SetLiteral("{0}", value);
            _freeAmount.SetLiteral("{0}", value);
        }
    }

    static Place TopRight => new(Vector2.One, Vector2.One, new(0.5f), new(-12, -12), default);
    static Place Foot => new(new(0.5f, 0), new(0.5f, 0), new(0.5f), new(0, 4), default);

    public void ShowIcon(ItemReference item) => _icon.Sprite = item.LoadItemIcon();

    public void ShowPrice(ConsumablePack price)
    {
        _priceValue.SetLiteral("{0}", price.Amount);
        _currency.Sprite = price.LoadItemIcon();
    }

    /// <param name="level">The number that the player sees on the play button.</param>
    public void ShowUnlockLevel(int level) => _unlockLevel.Set("trick.unlock.level", level);

    /// <summary>Adds an animation that plays once, by its name or by a trigger of that name.</summary>
    protected void AddAnimation(string name, float seconds, Action<float> pose) =>
        Animator
            .With(new AnimatorState(name, seconds, pose))
            .With(new AnimatorTransition(null, name, name))
            .With(new AnimatorTransition(name, Idle));

    protected void Pose(float swell, float angle)
    {
        _body.Object.Scale = new(new Vector2(1 + swell), 1);
        _body.Object.Angle = angle;
    }

    protected override void OnStand()
    {
        _body.Sprite = IsHeld ? Down : Up;
        _icon.Place = Place.Center(IconSide, IconSide, 0, IsHeld ? -2 : 7);
    }

    protected override Vector2 MeasureContent(float width) => new(Side);

    static Picture CreateSignBadge(Sign sign, Tone tone)
    {
        var badge = new Picture(KitArt.Badge(tone)) { Place = TopRight };
        badge.Add(new Picture(SignArt.Draw(sign, SkiaSharp.SKColors.White, 38)) { Place = Place.Center(38, 38) });
        return badge;
    }
}
