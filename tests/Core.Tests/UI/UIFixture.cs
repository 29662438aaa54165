using Engine.Testing;

namespace Core.Tests.UI;

/// <summary>A scene that can show windows, with a running queue and a record of window events.</summary>
sealed class UIFixture : IDisposable
{
    static readonly ActionPriorityConfig Priorities = new(new ActionPriorityGroup("Windows", Limitless: true))
    {
        { WindowActionPriorities.WindowRuntimeDisplay, "Windows", 0 },
    };

    public UIFixture(Action<DependencyContainer>? install = null)
    {
        Host = new(project =>
        {
            UIServices.Install(project, Priorities);
            project.Bind(Recorded).Eager();
            install?.Invoke(project);
        });
        Pool = NewScene();
        var queue = Host.Get<IActionQueueExecutor>();
        queue.Prepare();
        queue.Execute();
    }

    public HeadlessHost Host { get; }
    public UIPool Pool { get; private set; } = null!;
    public Recorder Recorded { get; } = new();
    public WindowManager Windows => Host.Get<WindowManager>();

    public void Dispose() => Host.Dispose();

    /// <summary>Replaces the scene and everything shown on it, as a game state does.</summary>
    public UIPool NewScene()
    {
        Pool?.Object.Destroy();
        Pool = new();
        Host.Canvas.Add(Pool);
        Host.Services.InjectTree(Pool.Object);
        return Pool;
    }

    /// <summary>Puts an element on the canvas and injects it.</summary>
    public T Add<T>(T element)
        where T : Element
    {
        Host.Canvas.Add(element);
        Host.Services.InjectTree(element.Object);
        return element;
    }

    /// <summary>Steps until the window is open. The returned task completes when it closes.</summary>
    public Task Open(WindowModel model)
    {
        var asked = Windows.Ask(model);
        Host.Until(() => model.ShowCompletion.IsDone);
        return asked;
    }

    public sealed class Recorder
    {
        public List<string> Events { get; } = [];

        [
            EventHandler(WindowEvent.SHOW_PREPARATION),
            EventHandler(WindowEvent.SHOW_INITIATION),
            EventHandler(WindowEvent.SHOW_COMPLETION)
        ]
        [EventHandler(WindowEvent.HIDE_INITIATION), EventHandler(WindowEvent.HIDE_COMPLETION)]
        void OnWindow(WindowEvent e) => Events.Add($"{e.Window.Name} {e.Type.Split('.')[1]}");
    }
}
