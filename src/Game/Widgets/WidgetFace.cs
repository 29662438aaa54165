using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Timer = Core.UI.Timer;

namespace Game.Widgets;

public enum WidgetLook
{
    Running,

    /// <summary>A reward waits: the chip is green and the emblem hops.</summary>
    Claim,

    /// <summary>Time is running out: the chip is red.</summary>
    Ending,

    /// <summary>A padlock replaces the emblem. The chip should say what unlocks it.</summary>
    Locked,
}

/// <summary>What a round widget and a banner have in common: a look, a caption or countdown, and a badge.</summary>
public abstract class BaseWidgetFace : Pressable
{
    [Inject]
    readonly UITutorialLocker _locker = null!;

    Func<long>? _countdown;

    protected BaseWidgetFace() => Badge.Object.IsActiveSelf = false;

    public WidgetLook Look
    {
        get;
        set
        {
            field = value;
            OnLookChanged();
        }
    }

    /// <summary>A countdown below this many seconds is shown as <see cref="WidgetLook.Ending"/>.</summary>
    public long EndingSeconds { get; set; } = 3600;

    /// <summary>The name by which a tutorial lets this widget be clicked while it locks the others.</summary>
    public string? TutorialTarget { get; set; }

    protected WidgetChip Chip { get; } = new();
    protected Badge Badge { get; } = new() { IgnoresPointer = true };

    /// <summary>Shows a text on the chip. An empty one hides the chip.</summary>
    public void SetCaption(LocalizationText text)
    {
        _countdown = null;
        Chip.Text.Reset();
        Chip.Text.UpdateKey(text);
        Chip.Object.IsActiveSelf = text.IsValid;
        OnLookChanged();
    }

    /// <summary>Shows the remaining seconds on the chip.</summary>
    /// <param name="overText">The text shown instead of zero.</param>
    public Timer SetCountdown(
        Func<long> seconds,
        Func<long, string>? formatter = null,
        LocalizationText overText = default
    )
    {
        Chip.Text.OverText = overText;
        _countdown = seconds;
        Chip.Object.IsActiveSelf = true;
        return Chip.Text.OnUpdate(OnLookChanged).Countdown(seconds, formatter);
    }

    /// <summary>Shows or hides an exclamation mark.</summary>
    public void SetBadge(bool isShown)
    {
        Badge.SetLiteral("!");
        Badge.Object.IsActiveSelf = isShown;
    }

    /// <summary>Shows a count; 0 hides it.</summary>
    public void SetBadge(int count)
    {
        Badge.SetLiteral(count > 99 ? "99+" : "{0}", count);
        Badge.Object.IsActiveSelf = count > 0;
    }

    protected virtual void OnLookChanged() =>
        Chip.Look = Look == WidgetLook.Running && _countdown?.Invoke() < EndingSeconds ? WidgetLook.Ending : Look;

    protected override void Click()
    {
        if (!_locker.Check(TutorialTarget))
            base.Click();
    }
}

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
            Place = Place.Fill(12, 0, 12, 0),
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
