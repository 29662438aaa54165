using Game.Competitions.Leaderboards;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Competitions.Sprints;

/// <summary>Offers the sprint, and then shows its countdown and the player's place. It is dimmed while offline.</summary>
sealed class SprintsWidget : FeatureWidget<SprintsModel>
{
    const float OldPlaceSeconds = 0.75f,
        FlipSeconds = 0.18f;

    [Inject]
    readonly SprintsManager _sprints = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly PlaceMedal _medal = new(64) { Place = Place.At(1, 1, x: 4) };
    bool _isUpdatingPosition;

    protected override LocalizationText? Caption => Feature.IsStarted ? base.Caption : new("sprints.start");

    protected override BaseWidgetFace CreateFace()
    {
        var face = new WidgetFace(EventLook.Sprint.Tone, SprintArt.Flag)
        {
            EndingSeconds = SprintsMainScreen.EndingSeconds,
        };
        face.Add(_medal);
        return face;
    }

    protected override void Refresh()
    {
        base.Refresh();
        SetLock(Feature.IsUnlocked && !Device.IsNetworkReachable);
        if (!Feature.IsStarted)
        {
            _sprints.ShownPlace = 0;
            _medal.Show(0);
        }
        else if (!_isUpdatingPosition && !Feature.IsConcluded && Device.IsNetworkReachable)
            UpdatePosition(Math.Max(1, Feature.GetPlayerActualPlace()), DestroyCancellationToken).Forget();
    }

    protected override void OnClick()
    {
        if (Feature.IsUnlocked && !Device.IsNetworkReachable)
            _windows.Show(AlertWindowModel.NoConnection());
        else
            base.OnClick();
    }

    async Task UpdatePosition(int place, CancellationToken ct)
    {
        if (_sprints.ShownPlace == 0)
            _sprints.ShownPlace = place;
        _medal.Show(_sprints.ShownPlace);
        if (_sprints.ShownPlace == place)
            return;
        _isUpdatingPosition = true;
        try
        {
            await _loop.Delay(OldPlaceSeconds, ct);
            await _loop.Play(FlipSeconds, t => _medal.Object.Scale = new(1 - t, 1, 1), Ease.InQuad, ct);
            _sprints.ShownPlace = place;
            _medal.Show(place);
            await _loop.Play(2 * FlipSeconds, t => _medal.Object.Scale = new(t, 1, 1), Ease.OutBack, ct);
        }
        finally
        {
            _isUpdatingPosition = false;
            _medal.Object.Scale = new(1);
        }
    }
}
