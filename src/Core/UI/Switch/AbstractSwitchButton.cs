using System.Numerics;
using Engine.Graphics;

namespace Core.UI;

/// <summary>
/// One tab of a <see cref="SwitchMenu"/>: an icon above a title. Subclasses show and hide the tab's content.
/// </summary>
public abstract class AbstractSwitchButton : Pressable, IGround
{
    public const string ACTIVE = "active",
        INACTIVE = "inactive",
        LOCKED = "locked";

    const float IconSize = 112,
        ActiveScale = 1.45f,
        ActiveRise = 52,
        Seconds = 0.25f;

    static readonly Sprite Padlock = new(IconArt.Lock);

    [Inject]
    protected readonly IAudioManager AudioManager = null!;

    [Inject]
    protected readonly IHapticManager HapticManager = null!;

    readonly Label _title;
    readonly Picture _lock = new(Padlock, 56) { Place = Place.Center(0, 0, 44, 0) };
    SwitchMenu? _switch;
    float _rise;

    protected AbstractSwitchButton(Sprite? icon = null, TextKey title = default)
    {
        Icon = new(icon, IconSize);
        _title = new(title)
        {
            MaxLines = 1,
            Place = new(Vector2.Zero, Vector2.UnitX, new(0.5f, 0), new(0, 12), new(-16, 56)),
        };
        Add([Icon, _title, _lock]);
        Clicked = Switch;
        SetRise(0);
        SetState(INACTIVE);
    }

    /// <summary>Whether the tab is in the row. Call <see cref="RefreshAvailability"/> when this changes.</summary>
    public virtual bool IsAvailable => true;

    /// <summary>The sorting layer that the menu takes while this tab is active.</summary>
    public int SortingLayer { get; init; } = UISortingLayer.UI;

    public AudioReference? SoundShow { get; init; }
    public AudioReference? SoundHide { get; init; }

    /// <summary>Receives the states <see cref="ACTIVE"/>, <see cref="INACTIVE"/> and <see cref="LOCKED"/>.</summary>
    public StateViewContainer Container { get; } = new();

    public bool IsSelected { get; private set; }
    public bool IsLocked { get; private set; }

    /// <summary>The tab's icon, for example as the target of a tooltip or of flying items.</summary>
    protected Picture Icon { get; }

    public void Initialize(SwitchMenu menu) => _switch = menu;

    /// <summary>Asks the menu to switch to this tab.</summary>
    public void Switch() => _switch?.Switch(this).Forget();

    /// <summary>Asks the menu to switch to its home tab.</summary>
    public void Return() => _switch?.Return().Forget();

    public void RefreshAvailability() => _switch?.RefreshAvailability();

    /// <summary>Starts showing the tab's content. Returning <c>false</c> sends the menu home.</summary>
    public abstract bool Show(out Task task);

    /// <summary>Starts hiding the tab's content. Returning <c>false</c> keeps the menu where it is.</summary>
    public abstract bool Hide(out Task task);

    public void SetActive(bool active)
    {
        SetState(
            IsLocked ? LOCKED
            : active ? ACTIVE
            : INACTIVE
        );
        if (IsLocked)
            return;
        if (active != IsSelected)
            AudioManager.PlaySound(active ? SoundShow : SoundHide);
        IsSelected = active;
        if (active)
            HapticManager.Play(HapticType.Click);
        OnSetActive(active);
    }

    public void SetLockedState(bool locked)
    {
        IsLocked = locked;
        SetState(
            locked ? LOCKED
            : IsSelected ? ACTIVE
            : INACTIVE
        );
    }

    /// <summary>Lets the wheel scroll the open page, because the pointer rests on the tab after a click.</summary>
    public override void OnPointer(in PointerEvent e, bool inside)
    {
        base.OnPointer(e, inside);
        if (e.Kind != PointerKind.Wheel || Object.FindInParents<Canvas>() is not { } canvas)
            return;
        var areas = new List<ScrollArea>();
        canvas.Object.Collect(areas);
        areas.FindLast(area => area is { TakesDrag: true, IsSideways: false, IsUsable: true })?.OnPointer(e, inside);
    }

    public Ink InkOn(Theme theme, bool isQuiet) => Container.State == ACTIVE ? Theme.Brand.Ink : theme.InkOnSheet(true);

    protected virtual void OnSetActive(bool active) { }

    void SetState(string state)
    {
        if (state == Container.State)
            return;
        Container.State = state;
        _lock.Object.IsActiveSelf = state == LOCKED;
        Icon.Alpha = state == LOCKED ? 0.45f : 1;
        _title.Style = new(state == ACTIVE ? 44 : 30, true);
        var (from, to) = (_rise, state == ACTIVE ? 1 : 0);
        if (Object.Scene?.Loop is { } loop)
            loop.Play(Seconds, t => SetRise(float.Lerp(from, to, t)), Ease.OutBack, target: Icon).Forget();
        else
            SetRise(to);
    }

    void SetRise(float rise)
    {
        _rise = rise;
        Icon.Place = Place.Center(0, 0, 0, 24 + ActiveRise * rise);
        Icon.Object.Scale = new(new Vector2(float.Lerp(1, ActiveScale, rise)), 1);
    }
}

/// <summary>A tab without content of its own, such as the home tab.</summary>
public class SwitchButton(Sprite? icon = null, TextKey title = default) : AbstractSwitchButton(icon, title)
{
    public override bool Show(out Task task)
    {
        task = Task.CompletedTask;
        return true;
    }

    public override bool Hide(out Task task)
    {
        task = Task.CompletedTask;
        return true;
    }
}
