using Engine.Graphics;
using Game.Core.UI;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;
using Kernel.Level;

namespace Game.Events.PictureGallery;

sealed class PictureBoxAnnouncementWindowModel(int level, string template) : WindowModel(template)
{
    public int Level => level;
}

/// <summary>Names the picture, and closes by itself or at a click.</summary>
sealed class PictureBoxAnnouncementWindow : Window<PictureBoxAnnouncementWindowModel>
{
    const float Timeout = 1.6f;

    protected override UIContainer Build()
    {
        var frame = new HeroFrame(EventLook.Gallery, default, GalleryArt.Easel, GalleryArt.Host)
        {
            new Label("picturegallery.announcement", TextKind.Value),
        };
        frame.Close.Object.IsActiveSelf = false;
        return frame;
    }

    protected override void OnInitialize() =>
        ((HeroFrame)Container).Ribbon.Title.Set("picturegallery.picture", Model.Level);

    protected override Task ShowCompletion(CancellationToken ct)
    {
        HideLater(Model, ct).Forget();
        return base.ShowCompletion(ct);
    }

    async Task HideLater(WindowModel shown, CancellationToken ct)
    {
        await Loop.Delay(Timeout, ct);
        if (Model == shown)
            Close();
    }
}

/// <summary>Shows the picture's number in the HUD.</summary>
sealed class LevelPictureInfoView : UIModule
{
    [Inject]
    readonly LevelModel _level = null!;

    readonly Plate _plate = new(tone: EventLook.Gallery.Tone);

    protected override Element Build() => _plate;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _plate.Set("picturegallery.picture", _level.LevelID);
        return Task.CompletedTask;
    }
}

/// <summary>Celebrates with the finished picture in its frame, and lists no reward.</summary>
sealed class PictureBoxWinScreen : BaseWinScreen<WinScreenModel>
{
    [Inject]
    readonly LevelModel _level = null!;

    protected override Task InitializeView(CancellationToken ct)
    {
        Frame.SetName("picturegallery.picture", Model.Level + 1);
        Frame.Name.Tone = EventLook.Gallery.Tone;
        return Task.CompletedTask;
    }

    protected override IEnumerable<WinPicturePart> Compose(WinPicture picture) =>
        picture.Present(GalleryArt.Framed(((IPictureLevelInfo)_level.LevelInfo!).Icon));

    protected override Task UpdateRewards(List<RewardEntry> rewards, bool multiplier, CancellationToken ct) =>
        base.UpdateRewards([], multiplier, ct);
}

sealed class PictureBoxLoseScreen : LevelModeLoseScreen
{
    static readonly Sprite MoreBelt = IconArt.MoreBelt;

    [Inject]
    readonly IHapticManager _haptics = null!;

    protected override LocalizationText LevelName => new("picturegallery.picture", Model.Level + 1);

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        await base.ShowInitiation(ct);
        _haptics.Play(HapticType.Failure);
    }

    protected override LoseLook GetLook() =>
        Model.LoseReason is LoseReasonType.HardLock or LoseReasonType.SoftLock
            ? base.GetLook() with
            {
                Text = "picturegallery.lose.text",
                Icon = MoreBelt,
            }
            : base.GetLook();
}
