namespace Game.Services.Connection;

/// <summary>Blocks the game with an alert while there is no network, if the player's experience requires one.</summary>
sealed class RequiredInternetConnection(
    RequiredInternetConnectionSettings settings,
    RequiredInternetConnectionTracker tracker,
    WindowManager windows,
    Loop loop
) : ITick, IDisposable
{
    Alert? _alert;
    bool _stateReady;
    bool _paused;
    double _nextCheckTime;

    public bool IsConnectionRequired => settings.Enabled;

    static bool IsNetworkReachable => Device.IsNetworkReachable;

    double Now => loop.Frame.RealTime;

    public void Tick(float dt)
    {
        if (Now >= _nextCheckTime)
            CheckConnection("timer");
    }

    public void Dispose() => CancelAlert();

    [EventHandler(GameStateEvent.CHANGE)]
    [EventHandler(ApplicationEventSignal.RESTART)]
    void CancelAlert()
    {
        _stateReady = false;
        _alert?.Model.Destroy();
    }

    [EventHandler(GameStateEvent.CHANGED, priority: int.MaxValue)]
    void OnGameStateChanged(Type? currState)
    {
        _stateReady = currState != typeof(InitState);
        CheckConnection("state_enter");
    }

    [EventHandler(ApplicationEventSignal.PAUSE)]
    void OnApplicationPaused() => _paused = true;

    [EventHandler(ApplicationEventSignal.RESUME)]
    void OnApplicationResumed()
    {
        _paused = false;
        CheckConnection("resume");
    }

    [EventHandler(ApplicationEventSignal.FOCUS)]
    void OnApplicationFocused() => CheckConnection("focus");

    [ExperienceUpdateHandler(RequiredInternetConnectionKey.KEY)]
    void OnSettingsChanged() => CheckConnection("config_update");

    void CheckConnection(string source)
    {
        if (!_stateReady || _paused)
            return;
        ScheduleCheck();
        if (_alert is { IsOpen: false })
            return;
        if (!IsConnectionRequired)
            CloseAlert(restoredBy: null);
        else if (IsNetworkReachable)
            CloseAlert(source);
        else if (_alert == null)
            ShowAlert(source).Forget();
    }

    void ScheduleCheck() =>
        _nextCheckTime = Now + (_alert == null ? settings.CheckIntervalSeconds : settings.RetryIntervalSeconds);

    void CloseAlert(string? restoredBy)
    {
        if (_alert is not { } alert)
            return;
        alert.IsOpen = false;
        alert.RestoredBy = restoredBy;
        windows.Hide(alert.Model);
    }

    async Task ShowAlert(string source)
    {
        var alert = new Alert(AlertWindowModel.NoConnection());
        alert.Model.CanDismiss = false;
        alert.Model.CanConfirm = CanConfirm;
        _alert = alert;
        try
        {
            await windows.Show(alert.Model).ShowCompletion;
            var shownAt = Now;
            alert.IsOpen = true;
            tracker.TrackShown(source);
            CheckConnection("window_shown");
            await alert.Model.HideCompletion;
            if (alert.RestoredBy is { } reason)
                tracker.TrackClosed(reason, (float)(Now - shownAt), alert.RetryCount);
        }
        finally
        {
            _alert = null;
            ScheduleCheck();
        }
    }

    /// <summary>Handles the alert's button and returns whether the alert may close.</summary>
    bool CanConfirm()
    {
        if (_alert is not { IsOpen: true } alert || !_stateReady)
            return false;
        var isReachable = IsNetworkReachable;
        alert.RetryCount++;
        tracker.TrackRetry(isReachable, alert.RetryCount);
        ScheduleCheck();
        if (IsConnectionRequired && !isReachable)
            return false;
        alert.IsOpen = false;
        alert.RestoredBy = IsConnectionRequired ? "button" : null;
        return true;
    }

    sealed class Alert(AlertWindowModel model)
    {
        public AlertWindowModel Model => model;

        /// <summary>Whether the alert has finished showing and has not started to close.</summary>
        public bool IsOpen { get; set; }

        /// <summary>The check that found the network again, or <c>null</c> if it closes for another reason.</summary>
        public string? RestoredBy { get; set; }

        public int RetryCount { get; set; }
    }
}
