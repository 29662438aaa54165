using Engine.Graphics;

namespace Game.Services.Admin;

/// <summary>Opens the debug controls of all services on F1, in any game state.</summary>
public sealed class AdminPanel(
    DependencyContainer project,
    GameStateHolder states,
    Canvas canvas,
    Input input,
    ISettings settings
) : IInitialize, IDisposable
{
    /// <summary>The slot for <see cref="IAdminController"/> modules on the "Tools" tab.</summary>
    public const string ROOT = "root";

    /// <summary>The slot for <see cref="IAdminController"/> modules below every tab.</summary>
    public const string BOTTOM = "bottom";

    const string TabKey = "AdminPanel.Tab";

    AdminView? _view;
    IDisposable? _capture;
    bool _isSwitching;
    bool _isProfileLoaded;

    public bool IsOpen => _view != null;

    public void Initialize() => input.GlobalKeyDown += OnKey;

    public void Dispose() => input.GlobalKeyDown -= OnKey;

    [EventHandler(CheatEvent.SHOW)]
    public void Show()
    {
        if (IsOpen)
            return;
        var services = !_isSwitching && states.Services is { IsDisposed: false } scene ? scene : project;
        _capture = input.Capture(OnBack);
        // Many providers read the profile, so none is asked before it has loaded.
        _view = new(services, _isProfileLoaded ? services.All<ICheatProvider>() : [], Apply)
        {
            TabChosen = header => settings.Set(TabKey, header),
        };
        canvas.Add(_view);
        _view.Open(settings.GetText(TabKey));
    }

    [EventHandler(CheatEvent.HIDE)]
    public void Hide()
    {
        _capture?.Dispose();
        _view?.Object.Destroy();
        _view = null;
    }

    [EventHandler(CheatEvent.SHOW_INFO)]
    void ShowInfo(string? info)
    {
        Show();
        _view!.Info = info ?? "";
    }

    [EventHandler(CheatEvent.HIDE_INFO)]
    void HideInfo() => _view?.Info = null;

    // The controls of a game state must not outlive it.
    [EventHandler(GameStateEvent.CHANGE), EventHandler(GameStateEvent.CHANGED)]
    void OnStateSwitch(GameStateEvent e)
    {
        _isSwitching = e.Type == GameStateEvent.CHANGE;
        Rebuild();
    }

    [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
    void OnProfileLoaded()
    {
        _isProfileLoaded = true;
        Rebuild();
    }

    void Rebuild()
    {
        if (!IsOpen)
            return;
        var info = _view!.Info;
        Hide();
        Show();
        _view!.Info = info;
    }

    void OnKey(KeyEvent e)
    {
        if (e.Key != Key.F1)
            return;
        if (IsOpen)
            Hide();
        else
            Show();
    }

    void OnBack()
    {
        if (_view?.Info != null)
            HideInfo();
        else
            Hide();
    }

    void Apply(CheatAction action)
    {
        if (action != CheatAction.None)
            Hide();
        if (action == CheatAction.Quit)
            project.Get<IPlatform>().Quit();
    }
}

static class AdminInstaller
{
    public static void Install(DependencyContainer project)
    {
        if (!Constants.Admin)
            return;
        project.Bind<AdminPanel>();
        project.Bind<SelectLanguageAdminController>();
    }
}
