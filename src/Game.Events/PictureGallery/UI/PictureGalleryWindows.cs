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
    const float BreathingSeconds = 3;

    static readonly AudioReference UnlockSound = new("sounds/unlock");

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly IGameStateManager _states = null!;

    [Inject]
    readonly IMetaStateAnimationManager _animations = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly ButtonAnimator _buttonAnimator = new();
    Task _unlocking = Task.CompletedTask;

    protected override LocalizationText? Caption => "picturegallery.name";

    /// <summary>A full page is paid when the gallery next opens.</summary>
    protected override bool HasClaim =>
        Feature.GalleryController.Pages.Any(page =>
            page.Record is { Status: GalleryPageStatus.Completed, VisualStatus: not GalleryPageStatus.Completed }
        );

    public void OnCollectAnimations(IMetaStateAnimationCollector collector)
    {
        if (Feature is { IsDisposed: false, IsUnlockUnseen: false, GalleryController.HasUnlockedLevel: true })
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

    protected override void Refresh()
    {
        base.Refresh();
        if (!Feature.IsUnlockUnseen)
            return;
        Face.Look = WidgetLook.Locked;
        Face.SetBadge(false);
    }

    protected override LocalizationText LockedText(int levelsLeft) => new("picturegallery.widget.unlock", levelsLeft);

    [EventHandler(PictureGalleryEvent.ACTIVATED)]
    void OnPictureGalleryActivated(PictureGalleryEvent e)
    {
        if (e.PictureGallery == Feature && !_states.IsSwitching)
            Unlock();
    }

    /// <summary>Starts again after a finished building has replaced the HUD, and this widget with it.</summary>
    [EventHandler(HUDEvent.SHOW_COMPLETION)]
    void OnHUDShown()
    {
        if (!_states.IsSwitching)
            Unlock();
    }

    /// <summary>Plays the unlock, also of an activation in a level or behind the loading screen.</summary>
    [EventHandler(GameStateEvent.READY)]
    void Unlock()
    {
        if (!_unlocking.IsCompleted || Feature is not { IsUnlockUnseen: true })
            return;
        _unlocking = ((WidgetFace)Face).PlayUnlock(Open, DestroyCancellationToken);
        _unlocking.Forget();

        void Open()
        {
            Feature.IsUnlockUnseen = false;
            _audio.PlaySound(UnlockSound);
            Refresh();
            // A window that has opened meanwhile covers the widget.
            if (Feature.GalleryController.HasUnlockedLevel && !_windows.IsAnyShown)
                ShowTooltip();
        }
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
