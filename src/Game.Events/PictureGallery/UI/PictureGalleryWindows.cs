using System.Numerics;
using Engine.Graphics;
using Game.Meta.LiveOps;
using Game.Tutorials.UI;
using Game.Widgets;

namespace Game.Events.PictureGallery;

sealed class PictureGalleryInfoWindow()
    : FeatureInfoWindow<PictureGalleryModel>(EventLook.Gallery, "picturegallery.name")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (GalleryArt.Easel, "picturegallery.info.play"),
            (GalleryArt.Host, "picturegallery.info.free"),
            (RewardChestView.SpriteOf(ChestKind.Red), "picturegallery.info.prize"),
        ];
}

sealed class PictureGalleryResultScreen : RewardScreen
{
    protected override Tone Tone => EventLook.Gallery.Tone;
}

/// <summary>The gallery's button at home. It is locked until the gallery is active, and points out new pictures.</summary>
sealed class PictureGalleryWidget : FeatureWidget<PictureGalleryModel>, IMetaStateAnimationProvider
{
    const float BreathingSeconds = 3,
        UnlockSeconds = 0.6f;

    [Inject]
    readonly IMetaStateAnimationManager _animations = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly ButtonAnimator _buttonAnimator = new();

    protected override LocalizationText? Caption => "picturegallery.name";

    public void OnCollectAnimations(IMetaStateAnimationCollector collector)
    {
        if (Feature is { IsDisposed: false, GalleryController.HasUnlockedLevel: true })
            collector.Add(_ => ShowTooltip(), MetaStateAnimationMode.Parallel);
    }

    protected override BaseWidgetFace CreateFace()
    {
        var face = new WidgetFace(EventLook.Gallery.Tone, GalleryArt.Emblem);
        face.Object.Add(_buttonAnimator);
        face.Object.Add(new TutorialVeilDisplayElement(PictureGalleryStartTutorial.WIDGET_DISPLAY_ID));
        face.Object.Add(new Anchor(PictureGalleryStartTutorial.WIDGET_ANCHOR_ID));
        return face;
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        _animations.Register(this, Order);
        return base.OnInitialize(ct);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _animations.Unregister(this);
    }

    protected override LocalizationText LockedText(int levelsLeft) => new("picturegallery.widget.unlock", levelsLeft);

    [EventHandler(PictureGalleryEvent.ACTIVATED)]
    void OnPictureGalleryActivated(PictureGalleryEvent e)
    {
        if (e.PictureGallery != Feature)
            return;
        Refresh();
        var emblem = ((WidgetFace)Face).Emblem.Object;
        _loop
            .Play(UnlockSeconds, t => emblem.Scale = new(new Vector2(t), 1), Ease.OutBack, DestroyCancellationToken)
            .Forget();
        if (Feature.GalleryController.HasUnlockedLevel)
            ShowTooltip();
    }

    /// <summary>Points out a new picture. It completes at once, so that no window waits for it.</summary>
    Task ShowTooltip()
    {
        Tooltips.Show(TooltipModel.CreateTextTooltip(Face.Object, "picturegallery.widget.newpicture", TooltipSide));
        Breathe(DestroyCancellationToken).Forget();
        return Task.CompletedTask;
    }

    async Task Breathe(CancellationToken ct)
    {
        _buttonAnimator.Breathing = true;
        await _loop.Delay(BreathingSeconds, ct);
        _buttonAnimator.Breathing = false;
    }
}
