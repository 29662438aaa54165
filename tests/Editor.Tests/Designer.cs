using Engine.Testing;

namespace Editor.Tests;

/// <summary>Drives the editor inside the whole game, through the same input as a designer.</summary>
sealed class Designer : IDisposable
{
    readonly Player _player;

    public Designer(Action<DependencyContainer>? more = null, TestDevice? device = null)
    {
        _player = new(more, device);
        Host.Resize(1600, 900);
        Host.Get<IGameStateGateway>().EnterEditor(new LevelEditorStateParams()).Forget();
        WaitFor<LevelEditorState>();
        CheckLetters(Get<LevelEditorSettings>());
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

    /// <summary>Presses, moves without leaving the place, and releases. A click alone paints nothing.</summary>
    public void Dab(Vector2 place, MouseButton button = MouseButton.Left, KeyModifiers modifiers = KeyModifiers.None) =>
        Drag(place, place, button, modifiers, frames: 1);

    /// <summary>Chooses a row of the menu that a right click on a place opens.</summary>
    public void Menu(Vector2 place, string row)
    {
        Click(place, MouseButton.Right);
        Host.Click(row, frames: 2);
    }

    /// <summary>Chooses a tool by its digit, and then a mechanic by its letter. <c>Key.None</c> puts the tool away.</summary>
    public void Take(Key tool, Key mechanic = Key.None)
    {
        Get<PaintManager>().ChangeBrushMode(BrushEditMode.None);
        foreach (var key in ((Key[])[tool, mechanic]).Where(static key => key != Key.None))
            Host.Press(key);
    }

    /// <summary>Returns where a record's view is on the level.</summary>
    public Vector2 PlaceOf(ILevelRecord record) =>
        Get<EditorViewManager>().FindView<GraphObjectView>(record.ID)!.Object.WorldPosition().AsVector2();

    /// <summary>Returns the place of one of the slots of a container or a figure generator.</summary>
    public Vector2 Cell(ObjectData owner, int index = 0) => PlaceOf(Level.SlotsOf(owner)[index]);

    public ContainerData AddContainer(float x, float y, int color = 0, int layer = 0, int columns = 2, int rows = 2)
    {
        History.AddAction(
            new CreateContainerUndo(new(x, y), layer, new(color, BlockShape.Box), new(columns, rows), isEmpty: false)
        );
        return Level.CellBlocks[^1];
    }

    /// <summary>Names a letter with two mechanics, before the gestures that need it fail without a reason.</summary>
    static void CheckLetters(LevelEditorSettings settings)
    {
        IEnumerable<EditorMechanic> mechanics =
        [
            .. settings.ConveyorMechanics,
            .. settings.ContainerMechanics,
            .. settings.BlockMechanics,
        ];
        foreach (var letter in mechanics.Distinct().GroupBy(mechanic => mechanic.KeyCode))
            if (letter.Count() > 1)
                Assert.Fail($"{letter.Key} chooses {string.Join(" and ", letter.Select(m => m.LevelObjectType))}");
    }

    /// <summary>Undoes one step and redoes it, and checks that the level is then as it was before and after that step.</summary>
    public void Undoably(Action gesture)
    {
        var before = Snapshot();
        gesture();
        var after = Snapshot();
        Assert.False(before == after, "The gesture changed nothing");
        History.Undo();
        Assert.Equal(before, Snapshot());
        History.Redo();
        Assert.Equal(after, Snapshot());
        Host.Step();
    }

    /// <summary>Returns the records as they are, without tidying them.</summary>
    public string Snapshot() =>
        System.Text.RegularExpressions.Regex.Replace(Level.ToText(), "\"MaxInstanceId\":[0-9]+", "");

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
