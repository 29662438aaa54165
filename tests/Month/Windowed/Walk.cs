using Engine.Desktop;
using Engine.Graphics;
using Game.Home;
using Kernel.Level;
using Kernel.View;

namespace Month;

/// <summary>
/// Wins the first levels in a real window, then opens the shop and the editor. Each step is repeated until it has
/// worked, because a busy machine drops some clicks and keys.
/// </summary>
sealed class Walk(Loop loop, Canvas canvas, IPlatform platform, IGameStateHolder holder) : ITick
{
    const string Title = "Loopline Walk";
    const float StepSeconds = 0.4f;
    const int MaxSteps = 200;

    readonly Cursor _cursor = new(loop, canvas, Title);
    Task? _run;

    public static int Run()
    {
        var errors = 0;
        Log.Written += (level, _, _) => errors += level == LogLevel.Error ? 1 : 0;
        Walk? walk = null;
        var code = DesktopGame.Run(Title, Install, size: new(450, 800));
        if (walk?._run?.Exception?.InnerException is { } failure)
            Console.WriteLine(failure.Message);
        return code == 0 && errors == 0 && walk?._run?.IsCompletedSuccessfully == true ? 0 : 1;

        void Install(DependencyContainer project)
        {
            GameInstaller.Install(project);
            walk = project.Create<Walk>();
            project.Bind(walk);
        }
    }

    public void Tick(float dt) => _run ??= Go();

    async Task Go()
    {
        try
        {
            await Reach("the home screen", () => holder.CurrState == typeof(MetaState), Play);
            await Reach("the shop", () => IsShown("BankWindow"), () => ClickOrPress("bank.title", "Return"));
            await Reach("the admin panel", () => IsShown("AdminView"), () => _cursor.Press("F1"));
            await Reach(
                "the editor",
                () => holder.CurrState?.Name == "LevelEditorState",
                () => _ = _cursor.Click("Level editor") || _cursor.Click("Tools")
            );
            await Reach("the editor's tools", () => _cursor.FindClickable("Container") != null, () => { });
        }
        finally
        {
            platform.Quit();
        }
    }

    async Task Reach(string goal, Func<bool> isReached, Action step)
    {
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
        if (scene?.TryGet<LevelModel>() is not { Locked: LockedValue.None } level)
        {
            _cursor.Press("Return");
            return;
        }
        _cursor.ClickWrongBlock(level, scene.Get<ViewManager>());
    }

    bool IsShown(string name) => _cursor.FindAll<Element>().Exists(element => element.GetType().Name == name);

    void ClickOrPress(string label, string key)
    {
        if (!_cursor.Click(label))
            _cursor.Press(key);
    }
}
