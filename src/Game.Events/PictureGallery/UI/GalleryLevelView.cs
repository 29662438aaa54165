using System.Numerics;
using Engine.Graphics;
using Game.Adverts;
using Game.Events.LevelModes;
using Game.Items;
using Game.Meta.LiveOps;

namespace Game.Events.PictureGallery;

/// <summary>A picture of beads, laid from the bottom up over its pale start. It loads when it is first drawn.</summary>
sealed class BeadPicture : Element, IDrawn
{
    Sprite? _finished,
        _unfinished;

    public IPictureLevelInfo? Level
    {
        get;
        set
        {
            field = value;
            _finished = _unfinished = null;
        }
    }

    /// <summary>The share of the rows that have their beads.</summary>
    public float Laid { get; set; }

    public void Draw(Painter painter)
    {
        if (Level == null || !painter.IsVisible(Size, 0))
            return;
        var (grid, side) = (Level.Icon, Math.Min(Size.X, Size.Y));
        var corner = (Size - new Vector2(side)) / 2;
        var pitch = side / Math.Max(grid.Columns, grid.Rows);
        var edge = Size.Y / 2 + pitch * (grid.Rows / 2f - MathF.Floor(Laid * grid.Rows));
        if (Laid < 1)
            DrawBand(_unfinished ??= GalleryArt.Unfinished(grid), 0, edge);
        if (Laid > 0)
            DrawBand(_finished ??= GalleryArt.Finished(grid), edge, Size.Y);

        void DrawBand(Sprite sprite, float top, float bottom)
        {
            painter.Clip(new(0, top), Size with { Y = bottom - top });
            painter.Draw(sprite, corner, new(side));
            painter.Unclip();
        }
    }
}

/// <summary>The tile of a picture. It shows the status that the player has seen, and how a locked picture is opened.</summary>
sealed class GalleryLevelView : Pressable
{
    public const float Width = 470,
        Height = 410;

    const float CompleteSeconds = 1.2f,
        PopSeconds = 0.4f;

    static readonly Sprite Open = GalleryArt.Frame(Toy.Brass),
        Closed = GalleryArt.Frame(Tone.Of(0x8E4468));
    static readonly Sprite Padlock = IconArt.Lock,
        Tick = EventArt.Tick,
        Chip = EventArt.Chip(EventLook.Gallery.Deck);
    static readonly AudioReference BeadSound = new("sounds/tick"),
        CompleteSound = new("sounds/built"),
        UnlockSound = new("sounds/unlock");

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly PictureGalleryModel _gallery;
    readonly Slice _frame = new();
    readonly BeadPicture _beads = new() { Place = Place.Fill(40, 40, 40, 40) };
    readonly Picture _tick = new(Tick) { Place = Place.At(1, 0, 88, 88, 14, -14) };
    readonly Element? _offer;
    readonly StateViewContainer _status;

    public GalleryLevelView(PictureGalleryModel gallery, GalleryLevel level)
    {
        _gallery = gallery;
        Level = level;
        Clicked = Play;
        _beads.Level = level.Config;
        var padlock = new Picture(Padlock) { Place = Place.Center(130, 130, 0, 36) };
        var play = new Button("levelmodes.play", Play) { Place = Place.At(0.5f, 0, 260, 96, 0, -14) };
        var size = new Slice(Chip)
        {
            new Label(LevelSize.KeyOf(level.Config.Size))
            {
                Style = new(30, true),
                MaxLines = 1,
                Place = Place.Fill(12, 0, 12, 0),
            },
        };
        size.Place = Place.At(0.5f, 1, 190, 50, 0, 12);
        Add([_frame, _beads, padlock, size, play, _tick]);
        _status =
        [
            new StateViewActivity(_beads, nameof(GalleryLevelStatus.Available), nameof(GalleryLevelStatus.Completed)),
            new StateViewActivity(padlock, nameof(GalleryLevelStatus.Initial), nameof(GalleryLevelStatus.Locked)),
            new StateViewActivity(play, nameof(GalleryLevelStatus.Available)),
            new StateViewActivity(_tick, nameof(GalleryLevelStatus.Completed)),
        ];
        _offer = CreateOffer();
        if (_offer == null)
            return;
        _offer.Place = Place.At(0.5f, 0, 340, 100, 0, 52);
        Add(_offer);
    }

    public GalleryLevel Level { get; }

    /// <summary>Fills the tile, once it has been injected.</summary>
    public void Initialize(CancellationToken ct)
    {
        if (_offer is PriceButton button)
            button.Price.Initialize(((ConsumablePictureUnlockData)Level.Config.UnlockData!).Cost, ct).Forget();
        Show(Level.Record.VisualStatus);
    }

    /// <summary>Animates a change of status, and then stores it as seen.</summary>
    public async Task UpdateProgress(CancellationToken ct)
    {
        var status = Level.Record.Status;
        if (status == Level.Record.VisualStatus)
            return;
        Show(status);
        if (status == GalleryLevelStatus.Completed)
            await LayBeads(ct);
        else if (status == GalleryLevelStatus.Available)
            await Pop(_beads, UnlockSound, ct);
        Level.Record.VisualStatus = status;
    }

    void Play() => _gallery.PlayLevel(Level);

    Element? CreateOffer()
    {
        if (Level.Config.UnlockData is not RequirementPictureUnlockData rule)
            return Level.Config.UnlockData switch
            {
                AdsPictureUnlockData => new AdvertPlacementView("picturegallery.main.unlock", Play),
                ConsumablePictureUnlockData => new PriceButton(clicked: Play),
                _ => null,
            };
        var label = new Label { Style = new(40, true), MaxLines = 2 };
        label.Set("picturegallery.main.level.requirement", rule.GetValue());
        return label;
    }

    void Show(GalleryLevelStatus status)
    {
        _status.State = status.ToString();
        _frame.Sprite = status >= GalleryLevelStatus.Available ? Open : Closed;
        _beads.Laid = status == GalleryLevelStatus.Completed ? 1 : 0;
        var isOffered = status == GalleryLevelStatus.Locked && Level.Record.Status == status;
        _offer?.Object.IsActiveSelf = isOffered;
        if (!isOffered || _offer is not AdvertPlacementView advert)
            return;
        advert.Initialize(_gallery.UnlockPlacement);
        advert.Display();
    }

    async Task LayBeads(CancellationToken ct)
    {
        var rows = Level.Config.Icon.Rows;
        _beads.Laid = 0;
        _tick.Object.Scale = Vector3.Zero;
        await Object.Scene!.Loop.Play(CompleteSeconds, Lay, Ease.Linear, ct);
        await Pop(_tick, CompleteSound, ct);

        void Lay(float share)
        {
            if ((int)(share * rows) != (int)(_beads.Laid * rows))
                _audio.PlaySound(BeadSound);
            _beads.Laid = share;
        }
    }

    Task Pop(Element part, AudioReference sound, CancellationToken ct)
    {
        _audio.PlaySound(sound);
        return Object.Scene!.Loop.Play(PopSeconds, t => part.Object.Scale = new(t, t, 1), Ease.OutBack, ct);
    }
}
