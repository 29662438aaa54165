namespace Game.Saves;

/// <summary>Tells the player, once per run, that their progress cannot be saved.</summary>
public sealed class SaveFailureAlert(ProfileManager profile, WindowManager windows) : ITick
{
    bool _canShowWindows;
    AlertWindowModel? _alert;

    public static AlertWindowModel CreateModel() =>
        new("save.failure.name", "save.failure.text", new DamagedFileAlertIcon());

    public void Tick(float dt)
    {
        if (_alert == null && _canShowWindows && profile.IsSaveFailing)
            _alert = windows.Show(CreateModel());
    }

    [EventHandler(GameStateEvent.CHANGE)]
    void OnStateChange() => _canShowWindows = false;

    [EventHandler(GameStateEvent.READY)]
    void OnStateReady(Type? currState)
    {
        _canShowWindows = currState != typeof(InitState);

        // A change of state drops queued windows, so an alert that the player never saw is shown again.
        if (_alert is { ShowCompletion.Succeeded: false })
            _alert = null;
    }
}
