using Editor.Preview;
using Engine.Testing;

namespace Editor.Tests;

public class MonkeyTests
{
    /// <summary>The variable LOOPLINE_SEEDS replaces the seeds with a list such as "7,8,9".</summary>
    public static TheoryData<int> Seeds =>
        [.. (Environment.GetEnvironmentVariable("LOOPLINE_SEEDS") ?? "1,2").Split(',').Select(int.Parse)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Random_input_anywhere_logs_no_error_and_leaves_a_level_that_can_be_saved(int seed)
    {
        // The monkey also saves over shipped levels.
        using var content = new ChangedContent("notes.txt", "", "levels");
        using var designer = new Designer(device: content.Device);

        // A group name that the store refuses is logged as well as shown.
        designer.Host.Tolerate("[LevelEditor] Failed to create");
        designer.Host.Tolerate("[LevelEditor] Failed to rename");
        var monkey = new Monkey(designer, new(seed));
        for (var i = 0; i < 2500; i++)
        {
            if (i % 500 == 0)
                monkey.OpenAnyLevel();
            monkey.Act();
        }

        monkey.CloseDialogs();
        var last = designer.Text;
        designer.Host.Until(designer.Library.SaveAsLevel("Monkey", "last"));
        Assert.Null(designer.Info);
        Assert.Equal(Designer.WithoutVersion(last), Designer.WithoutVersion(designer.Text));
    }
}

/// <summary>Clicks, drags, scrolls and types at random on the level, the bars and the windows, and in play tests.</summary>
sealed class Monkey(Designer designer, Random random)
{
    static readonly string[] Texts = ["", "0", "3", "-1", "0.5", "12", "2147483647", "1e30", "a", "../b", "<color=#"];
    static readonly MouseButton[] Buttons =
    [
        MouseButton.Left,
        MouseButton.Left,
        MouseButton.Left,
        MouseButton.Right,
        MouseButton.Right,
        MouseButton.Middle,
    ];

    // The function keys belong to the admin panel and the window.
    static readonly Key[] Keys =
    [
        .. Enum.GetValues<Key>().Where(static key => key is > Key.None and <= Key.Delete or >= Key.A and <= Key.D9),
    ];

    HeadlessHost Host => designer.Host;
    Type? State => Host.Get<IGameStateHolder>().CurrState;

    KeyModifiers AnyModifier =>
        random.Next(3) > 0 ? KeyModifiers.None : Pick([KeyModifiers.Shift, KeyModifiers.Control, KeyModifiers.Alt]);

    public void OpenAnyLevel()
    {
        CloseDialogs();
        var group = Pick(designer.Library.Groups.Where(static group => group.IsShipped).ToList());
        Assert.True(designer.Open(Pick(group.Levels).LevelID, group.GroupID), designer.Info?.Message);
    }

    public void CloseDialogs()
    {
        for (var i = 0; i < 10 && Host.FindAll<InputCover>().Count > 0; i++)
            Host.Press(Key.Escape);
        Assert.Empty(Host.FindAll<InputCover>());
    }

    public void Act()
    {
        switch (random.Next(20))
        {
            case < 6:
                ClickControl();
                break;
            case < 10:
                Host.Click(AnyPoint(), Pick(Buttons), AnyModifier);
                break;
            case < 14:
                Drag();
                break;
            case < 18:
                PressKey();
                break;
            case 18:
                Host.Wheel(AnyPoint(), random.Next(-2, 3), AnyModifier);
                break;
            default:
                Host.Resize(random.Next(900, 1900), random.Next(600, 1100));
                Host.Pixels(64, 36);
                Host.Resize(1600, 900);
                break;
        }
        ReturnToEditor();
    }

    void ClickControl()
    {
        List<Element> controls = [.. Host.FindAll<Pressable>(), .. Host.FindAll<TextField>()];
        var control = controls.Shuffle(random).FirstOrDefault(IsReachable);
        if (control == null)
            return;
        Host.Click(CenterOf(control), random.Next(8) > 0 ? MouseButton.Left : MouseButton.Right);
        if (control is not TextField)
            return;
        Host.Press(Key.A, KeyModifiers.Control);
        Host.Type(Pick(Texts));
    }

    /// <summary>Drags, at times with a key or a second button pressed on the way.</summary>
    void Drag()
    {
        var (at, button, modifiers) = (AnyPoint(), Pick(Buttons), AnyModifier);
        Post(PointerKind.Down);
        for (var i = random.Next(1, 5); i > 0; i--)
        {
            at = Vector2.Lerp(at, AnyPoint(), 0.4f);
            Post(PointerKind.Move);
            if (random.Next(6) == 0)
                PressKey();
            else if (random.Next(30) == 0)
                Host.Click(at, Pick(Buttons));
        }
        Post(random.Next(20) > 0 ? PointerKind.Up : PointerKind.Cancel);

        void Post(PointerKind kind)
        {
            Host.Loop.Input.Post(new PointerEvent(kind, at, 0, button, modifiers));
            Host.Step();
        }
    }

    void PressKey()
    {
        switch (random.Next(5))
        {
            case 0:
                Host.Press(Pick([Key.Z, Key.Z, Key.Y, Key.C, Key.V]), KeyModifiers.Alt);
                break;
            case 1:
                Host.Press(Key.D1 + random.Next(7));
                break;
            default:
                Host.Press(Pick(Keys), AnyModifier);
                break;
        }
    }

    /// <summary>Taps for a while in a play test, and comes back from there or from the game.</summary>
    void ReturnToEditor()
    {
        var states = Host.Get<IGameStateManager>();
        Host.Until(() => !states.IsSwitching);
        for (var i = 0; i < 30 && State == typeof(CorePreviewState); i++)
        {
            Host.Click(AnyPoint());
            Host.Step(5);
            Host.Until(() => !states.IsSwitching);
        }
        if (State == typeof(LevelEditorState))
            return;
        Host.Get<IGameStateGateway>().EnterEditor(new LevelEditorStateParams()).Forget();
        designer.WaitFor<LevelEditorState>();
    }

    /// <summary>Returns a point of the view, mostly near the middle, where the level is.</summary>
    Vector2 AnyPoint()
    {
        var spread = random.Next(6) == 0 ? Vector2.One : new Vector2(0.35f, 0.6f);
        var offset = new Vector2(random.NextSingle(), random.NextSingle()) - new Vector2(0.5f);
        return Host.Canvas.ViewSize * (new Vector2(0.5f) + offset * spread);
    }

    bool IsReachable(Element control) => Host.Canvas.PickAt(CenterOf(control)) == control;

    static Vector2 CenterOf(Element control) => Vector2.Transform(control.Size / 2, control.ToView);

    T Pick<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];
}
