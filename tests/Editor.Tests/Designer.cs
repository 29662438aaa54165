using Engine.Testing;

namespace Editor.Tests;

/// <summary>Drives the editor inside the whole game, through the same input as a designer.</summary>
sealed class Designer : IDisposable
{
    readonly Player _player;

    public Designer(Action<Container>? more = null, TestDevice? device = null)
    {
        _player = new(more, device);
        Host.Resize(1600, 900);
        Host.Get<IGameStateGateway>().EnterEditor(new LevelEditorStateParams()).Forget();
        WaitFor<LevelEditorState>();
    }

    public HeadlessHost Host => _player.Host;
    public Player Player => _player;
    public LevelData Level => Get<LevelModelEditor>().LevelData;
    public EditorLevelsManager Library => Get<EditorLevelsManager>();
    public IUndoManager History => Get<IUndoManager>();

    /// <summary>The open result dialog's title and message, or <c>null</c>.</summary>
    public InfoMessageModel? Info => Get<InfoModalWindow>() is { IsVisible: true } window ? window.Model : null;

    /// <summary>The level as it would be saved, without the id counter, which undo does not take back.</summary>
    public string Text
    {
        get
        {
            var level = Get<ILevelEditorLocal>().GetLevelData();
            level.MaxInstanceId = 0;
            return level.ToText();
        }
    }

    public static string WithoutVersion(string level) => level[level.IndexOf(',')..];

    public T Get<T>() => _player.Get<T>();

    public void WaitFor<TState>() =>
        Host.Until(() =>
            Host.Get<IGameStateHolder>().CurrState == typeof(TState)
            && !Host.Get<IGameStateManager>().IsSwitching
            && !Host.Loop.Input.IsBlocked
        );

    public bool Open(string levelId, string groupId = LevelFilesApiV1.ShippedGroup)
    {
        var loading = Library.LoadLevel(groupId, levelId, 1);
        Host.Until(loading);
        Host.Step();
        return loading.Result;
    }

    /// <summary>Closes the result dialog and returns its message.</summary>
    public string Dismiss()
    {
        Host.Until(() => Info != null);
        var message = Info!.Message;
        Host.Click("OK");
        return message;
    }

    /// <summary>Converts a place on the level to a point of the view.</summary>
    public Vector2 PointOf(Vector2 place) => Get<EditorViewManager>().Display.ToViewPoint(new(place, 0));

    public void Click(
        Vector2 place,
        MouseButton button = MouseButton.Left,
        KeyModifiers modifiers = KeyModifiers.None
    ) => Host.Click(PointOf(place), button, modifiers);

    public void Drag(
        Vector2 from,
        Vector2 to,
        MouseButton button = MouseButton.Left,
        KeyModifiers modifiers = KeyModifiers.None,
        int frames = 3
    ) => Host.Drag(PointOf(from), PointOf(to), frames, button, modifiers);

    /// <summary>Clicks the button that has this hint.</summary>
    public void ClickHint(string hint)
    {
        Host.Step();
        Host.Click(Host.FindAll<ToolButton>().Last(button => button.Hint == hint));
    }

    /// <summary>Replaces the text of the newest field behind a label.</summary>
    public void Type(string label, string text)
    {
        Host.Step();
        Host.Click(ControlOf<TextField>(label));
        Host.Press(Key.A, KeyModifiers.Control);
        Host.Type(text);
    }

    /// <summary>Picks a choice of the newest dropdown behind a label.</summary>
    public void Choose(string label, string choice)
    {
        Host.Step();
        Host.Click(ControlOf<Dropdown>(label));
        Host.Click(choice);
    }

    /// <summary>Saves a picture if the variable LOOPLINE_SHOTS names a folder.</summary>
    public void Shot(string name, int width = 1600, int height = 900)
    {
        if (Environment.GetEnvironmentVariable("LOOPLINE_SHOTS") is not { } folder)
            return;
        Host.Step();
        Host.Shot(Path.Combine(folder, $"{name}.png"), width, height);
        Host.Resize(1600, 900);
    }

    public void Dispose() => _player.Dispose();

    T ControlOf<T>(string label)
        where T : class => Host.FindAll<Label>().Last(text => text.Key == label).Object.Parent!.Parent!.Find<T>()!;
}
