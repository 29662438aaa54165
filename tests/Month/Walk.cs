/*
 * Run hands the game an installer that adds a Walk, and the first tick starts Go as a task that
 * lives across frames. Go moves from goal to goal through Reach, which tests a condition, tries a
 * step and waits. It quits the game at the end, even after a failure, so that Run regains control.
 * Run then builds the exit code from the game's code, the logged errors and the state of that
 * task.
 */
using System.Diagnostics;
using System.Numerics;
using Engine.Desktop;
using Engine.Graphics;
using Game.Home;
using Kernel.Animations;
using Kernel.Level;
using Kernel.View;

namespace Month;

/// <summary>
/// Wins the first levels in a real window, then opens the shop and the editor. Mouse and keys come from xdotool, so
/// they take the path of a player's. Each step is repeated until it has worked, because a busy machine drops some.
/// </summary>
sealed class Walk(Loop loop, Canvas canvas, IPlatform platform, IGameStateHolder holder) : ITick
{
    const string Title = "Loopline Walk";
    const float StepSeconds = 0.4f;
    /// <summary>
    /// With 0.4 seconds after each step, a goal gets at least 80 seconds before the walk gives up.
    /// </summary>
    const int MaxSteps = 200;

    Task? _run;

    public static int Run()
    {
        var errors = 0;
        Log.Written += (level, _, _) => errors += level == LogLevel.Error ? 1 : 0;
        Walk? walk = null;
        var code = DesktopGame.Run(Title, Install, size: new(450, 800));
        // An exception in Go stays in the task and would otherwise go unseen.
        if (walk?._run?.Exception?.InnerException is { } failure)
            Console.WriteLine(failure.Message);
        // A walk that never began or was cut off by a closed window also counts as failed.
        return code == 0 && errors == 0 && walk?._run?.IsCompletedSuccessfully == true ? 0 : 1;

        void Install(DependencyContainer project)
        {
            GameInstaller.Install(project);
            walk = project.Create<Walk>();
            project.Bind(walk);
        }
    }

    public void Tick(float dt) => _run ??= Go();

    static void Send(params string[] command)
    {
        // The tool finds the window by its exact title and runs the chained command on it.
        using var tool = Process.Start("xdotool", ["search", "--name", $"^{Title}$", .. command]);
        tool.WaitForExit();
    }

    static void Press(string key) => Send("windowfocus", "key", "--window", "0", key);

    async Task Go()
    {
        try
        {
            await Reach("the home screen", () => holder.CurrState == typeof(MetaState), Play);
            await Reach("the shop", () => IsShown("BankWindow"), () => ClickOrPress("bank.title", "Return"));
            await Reach("the admin panel", () => IsShown("AdminView"), () => Press("F1"));
            // Tools is clicked only while the entry for the editor cannot be, so repeated steps
            // first open the menu and then use it.
            await Reach(
                "the editor",
                () => holder.CurrState?.Name == "LevelEditorState",
                () => _ = Click("Level editor") || Click("Tools")
            );
            await Reach("the editor's tools", () => FindClickable("Container") != null, () => { });
        }
        finally
        {
            platform.Quit();
        }
    }

    async Task Reach(string goal, Func<bool> isReached, Action step)
    {
        // The condition is tested before the limit, so the last step still gets its wait and its
        // check.
        for (var steps = 0; !isReached(); steps++)
        {
            if (steps == MaxSteps)
                throw new TimeoutException($"Did not reach {goal}; the state is {holder.CurrState?.Name}");
            step();
            await loop.DelayUnscaled(StepSeconds);
        }
        Console.WriteLine($"Reached {goal}");
    }

    void Play()
    {
        var scene = InjectionContext.Instance.Container;
        // Without a level that accepts moves, Return is pressed to get past whatever is in the
        // way.
        if (scene?.TryGet<LevelModel>() is not { Locked: LockedValue.None } level)
        {
            Press("Return");
            return;
        }
        var views = scene.Get<ViewManager>();
        var wrong = level
            .AllContainers.SelectMany(container => container.Slots)
            .FirstOrDefault(slot => slot is { CanExtract: true, HasInstalledBlock: false });
        if (wrong != null && views.FindView<ContainerSlotView>(wrong) is { } view)
            Click(views.Scene.View.ToViewPoint(view.Object.WorldPosition()));
    }

    List<T> FindAll<T>()
        where T : class
    {
        List<T> found = [];
        loop.Scene.Root.Collect(found);
        return found;
    }

    bool IsShown(string name) => FindAll<Element>().Exists(element => element.GetType().Name == name);

    /// <summary>
    /// Only the first label with this key or text is tried. Its centre must hit the control that
    /// holds it, so a covered label gives null.
    /// </summary>
    Vector2? FindClickable(string key) =>
        FindAll<Label>().Find(label => label.Key == key || label.Words == key) is { } label
        && Vector2.Transform(label.Size / 2, label.ToView) is var at
        && canvas.PickAt(at) is { } hit
        && hit == label.Object.FindInParents<Pressable>()
            ? at
            : null;

    void ClickOrPress(string label, string key)
    {
        if (!Click(label))
            Press(key);
    }

    bool Click(string label)
    {
        if (FindClickable(label) is not { } at)
            return false;
        Click(at);
        return true;
    }

    void Click(Vector2 at)
    {
        // The view counts Y from the bottom, the window from the top. In a 450x800 view shown at
        // 900x1600, (100, 200) becomes (200, 1200).
        var pixel = at with { Y = canvas.ViewSize.Y - at.Y } * canvas.WindowSize / canvas.ViewSize;
        Send("mousemove", "--window", "%1", $"{pixel.X:0}", $"{pixel.Y:0}", "click", "--window", "0", "1");
    }
}
