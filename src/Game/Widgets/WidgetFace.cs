using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Timer = Core.UI.Timer;

namespace Game.Widgets;

/// <summary>The pill that holds a widget's caption.</summary>
public sealed class WidgetChip : Element, IDrawn, IGround
{
    static readonly Sprite Plain = EventArt.Chip(Toy.Night.Tint),
        Green = KitArt.Badge(Theme.Go),
        Red = KitArt.Badge(Theme.Stop);

    public WidgetChip() => Add(Text);

    public WidgetLook Look { get; set; }

    public Timer Text { get; } =
        new()
        {
            Style = new(32, true),
            MaxLines = 1,
            Place = Place.Fill(8, 0, 8, 0),
        };

    public Ink InkOn(Theme theme, bool isQuiet) =>
        Look switch
        {
            WidgetLook.Claim => Theme.Go.Ink,
            WidgetLook.Ending => Theme.Stop.Ink,
            _ => new(Color.White),
        };

    public void Draw(Painter painter) =>
        painter.DrawNineSlice(
            Look switch
            {
                WidgetLook.Claim => Green,
                WidgetLook.Ending => Red,
                _ => Plain,
            },
            Size
        );
}

/// <summary>A round widget of the home screen: a seat, an emblem of 160 units, a chip and a badge.</summary>
public sealed class WidgetFace : BaseWidgetFace
{
    public const float Width = 170,
        Height = 196;

    const float HopPeriod = 2.4f,
        HopSeconds = 0.45f,
        HopHeight = 14,
        RattleSeconds = 0.6f,
        PopSeconds = 0.5f;

    static readonly Sprite LockedSeat = HomeArt.Seat(Theme.Steel),
        Padlock = new(IconArt.Lock);

    readonly Picture _seat = new() { Place = Place.Center(156, 156, 0, 16) },
        _padlock = new(Padlock) { Place = Place.Center(96, 96, 0, 24) };
    Sprite _ownSeat = null!;
    float _time;

    public WidgetFace(Tone? tone = null, Sprite? emblem = null, Action? clicked = null)
    {
        FixedSize = new(Width, Height);
        Clicked = clicked;
        Chip.Place = Place.At(0.5f, 0, 156, 54);
        Chip.Object.IsActiveSelf = false;
        Badge.Place = Place.At(1, 1, x: 8, y: 2);
        Add(new Element[] { _seat, Emblem, _padlock, Chip, Badge });
        Show(tone ?? Theme.Brand, emblem);
    }

    /// <summary>The picture on the seat, for example as the target of flying items.</summary>
    public Picture Emblem { get; } = new() { Place = Place.Center(160, 160, 0, 20) };

    /// <summary>Where the badge is, if something else takes the upper corner.</summary>
    public Place BadgePlace
    {
        set => Badge.Place = value;
    }

    public void Show(Tone tone, Sprite? emblem)
    {
        _ownSeat = HomeArt.Seat(tone);
        Emblem.Sprite = emblem;
        OnLookChanged();
    }

    /// <summary>Rattles the padlock until it bursts, and lets the emblem pop out in its place.</summary>
    /// <param name="opened">Called between the two, to change <see cref="BaseWidgetFace.Look"/>.</param>
    public async Task PlayUnlock(Action opened, CancellationToken ct)
    {
        var (loop, padlock) = (Object.Scene!.Loop, _padlock.Object);
        try
        {
            await loop.Play(RattleSeconds, Rattle, Ease.Linear, ct);
            opened();
            await loop.Play(PopSeconds, t => Emblem.Object.Scale = new(t, t, 1), Ease.OutBack, ct);
        }
        finally
        {
            padlock.Position = Vector3.Zero;
            padlock.Scale = Emblem.Object.Scale = Vector3.One;
        }

        void Rattle(float t)
        {
            padlock.Position = new(12 * t * MathF.Sin(t * 4 * MathF.Tau), 0, 0);
            padlock.Scale = new(new Vector2(1 + 0.5f * t * t), 1);
        }
    }

    protected override void OnLookChanged()
    {
        base.OnLookChanged();
        var isLocked = Look == WidgetLook.Locked;
        _seat.Sprite = isLocked ? LockedSeat : _ownSeat;
        _padlock.Object.IsActiveSelf = isLocked;
        Emblem.Alpha = isLocked ? 0 : 1;
    }

    protected override void Update(float dt)
    {
        if (Look != WidgetLook.Claim && _time == 0)
            return;
        _time = Look == WidgetLook.Claim ? (_time + dt) % HopPeriod : 0;
        var height = _time < HopSeconds ? HopHeight * MathF.Sin(_time / HopSeconds * MathF.PI) : 0;
        Emblem.Object.Position = new Vector3(0, height, 0);
    }
}
