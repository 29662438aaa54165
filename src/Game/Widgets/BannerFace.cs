using System.Numerics;
using Engine.Graphics;

namespace Game.Widgets;

/// <summary>A row of the events tab. <see cref="Art.HomeArt.Banner"/> draws its picture.</summary>
public sealed class BannerFace : BaseWidgetFace, IGround
{
    public static readonly Vector2 BannerSize = new(1000, 330);

    static readonly Sprite Clock = EventArt.Clock,
        Padlock = new(IconArt.Lock);
    static readonly Color LockedTint = new(150, 150, 180);

    readonly Picture _picture = new(),
        _icon = new(Clock) { Place = Place.At(0, 0.5f, 76, 76, 40, 2) };
    readonly Label _title = new()
    {
        Style = new(68, true),
        Side = Side.Start,
        MaxLines = 1,
        Place = Place.At(0, 1, 520, 96, 44, -28),
    };
    readonly ProgressBar _bar = new() { Place = Place.At(0, 0, 420, 48, 40, 44) };
    readonly Label _progress = new() { Style = new(34, true), MaxLines = 1 };

    public BannerFace(Sprite? picture = null, LocalizationText title = default, Action? clicked = null)
    {
        FixedSize = BannerSize;
        Clicked = clicked;
        Chip.Place = Place.At(0, 0.5f, 250, 60, 70);
        Chip.Text.Style = new(36, true);
        Chip.Text.Place = Place.Fill(50, 0, 14, 0);
        Badge.Place = Place.At(1, 1, x: 10, y: 14);
        _bar.Add(_progress);
        _bar.Object.IsActiveSelf = false;
        Add([new RTLTransform { _picture }, _title, Chip, _icon, _bar, Badge]);
        Show(picture, title);
    }

    public void Show(Sprite? picture, LocalizationText title)
    {
        _picture.Sprite = picture;
        _title.UpdateKey(title);
    }

    /// <summary>Shows a bar with a text on it; <c>null</c> hides it.</summary>
    public void SetProgress(float? fill, LocalizationText text = default)
    {
        _bar.Object.IsActiveSelf = fill != null;
        _bar.Value = fill ?? 0;
        _progress.UpdateKey(text);
    }

    public Ink InkOn(Theme theme, bool isQuiet) => new(Color.White, Toy.Night.Outline.ToColor());

    protected override void OnLookChanged()
    {
        base.OnLookChanged();
        var isLocked = Look == WidgetLook.Locked;
        _icon.Sprite = isLocked ? Padlock : Clock;
        _icon.Object.IsActiveSelf = Chip.Object.IsActiveSelf;
        _picture.Tint = isLocked ? LockedTint : Color.White;
    }
}
