namespace Editor;

/// <summary>
/// Keeps an unsaved level while the editor is left for a play test or through the admin panel, and asks about it
/// before the window closes.
/// </summary>
sealed class UnsavedWork(IGameStateManager states, IGameStateGateway gateway, IPlatform platform) : ICloseGuard, ITick
{
    /// <summary>The commands of the open editor, or <c>null</c>.</summary>
    LibraryCommands? _editor;
    LevelServerData? _keptLevel;
    bool _isCloseRequested;

    /// <summary>Notes that the editor has opened. Returns the level that was kept for it, or <c>null</c>.</summary>
    public LevelServerData? Resume(LibraryCommands editor)
    {
        var level = _keptLevel;
        _keptLevel = null;
        _editor = editor;
        return level;
    }

    public bool TryClose()
    {
        _isCloseRequested = _editor?.HasUnsavedChanges ?? _keptLevel != null;
        return !_isCloseRequested;
    }

    public void Tick(float dt)
    {
        if (!_isCloseRequested || states.IsSwitching)
            return;
        if (_editor == null)
        {
            gateway.EnterEditor(new LevelEditorStateParams()).Forget();
            return;
        }
        _isCloseRequested = false;
        _editor.Replace(platform.Quit);
    }

    [EventHandler(GameStateEvent.CHANGE)]
    void OnStateChange()
    {
        if (_editor is { HasUnsavedChanges: true })
            _keptLevel = _editor.CopyLevel();
        _editor = null;
    }
}
