using Game.Tutorials;
using Game.Tutorials.UI;

namespace Game.Events.PictureGallery;

sealed class PictureGalleryStartTutorialConfig : TutorialScriptConfig<PictureGalleryStartTutorial>;

/// <summary>Points at the gallery's widget until the player opens it.</summary>
sealed class PictureGalleryStartTutorial(
    AdvisorController advisors,
    PictureGalleryManager galleries,
    WindowManager windows
) : MetaTutorial<PictureGalleryStartTutorialConfig>
{
    public const string WIDGET_DISPLAY_ID = "picture_gallery_widget";
    public const string WIDGET_ANCHOR_ID = "picture_gallery_widget_tutorial";

    const float Delay = 0.2f;

    bool _isWindowOpened;

    protected override IEnumerable<TutorialStepData> GetSteps() => [new(PointAtWidget, "Step1", Passive: true)];

    protected override void OnTrigger() => RegisterBackButtonListener();

    async Task PointAtWidget(CancellationToken ct)
    {
        TrackStep("hard_picturegallery_meta_01");
        await Loop.Until(() => galleries.Model is not { IsUnlockUnseen: true }, ct);
        await Loop.Delay(Delay, ct);
        // The veil allows only the widget, which a window that was opened meanwhile would hide.
        await Loop.Until(() => _isWindowOpened || !windows.IsAnyShown, ct);
        using var veil = ShowVeil(WIDGET_DISPLAY_ID);
        using var hand = new Disposable(
            advisors.Show(new HandAdvisorModel(WIDGET_ANCHOR_ID) { OverrideSorting = true }).Destroy
        );
        await Loop.Until(() => _isWindowOpened, ct);
        TrackStep("hard_picturegallery_meta_02");
    }

    [EventHandler(PictureGalleryEvent.WINDOW_OPENED)]
    void OnWindowOpened() => _isWindowOpened = true;
}
