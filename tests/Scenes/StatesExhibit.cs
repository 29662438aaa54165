/*
 * Runs the whole game with buttons that enter an empty state, a slow one and one that fails, and
 * that queue five windows. Install registers the two extra states, Build ties the buttons to the
 * state manager and the action queue, and Play clicks through them all. Play relies on the fields
 * that Build fills. The nested types supply the slow load, the failure and the queued windows.
 */
using Core.ActionQueue;
using Core.Diagnostics;
using Core.GameStates;
using Core.Transitions;
using Engine;
using Engine.Graphics;
using Engine.Testing;
using Game;
using Game.Empty;
using Game.Shell;

namespace Scenes;

public sealed class StatesExhibit : Exhibit
{
    public override string About => "the whole game with buttons that change its state, break one, and queue five windows";

    IGameStateManager _states = null!;
    IActionQueue _queue = null!;

    public override void Install(Container services)
    {
        GameInstaller.Install(services);
        // Each demo state gets a copy of EmptyState's entry under its own class name, so the other
        // settings stay the same. Single throws unless exactly one entry has the name EmptyState.
        foreach (var name in (string[])[nameof(SlowState), nameof(BrokenState)])
            services.Bind(GameStates.All.Single(config => config.StateName == nameof(EmptyState)) with { StateName = name });
    }

    public override void Build(Container services)
    {
        (_states, _queue) = (services.Get<IGameStateManager>(), services.Get<IActionQueue>());
        var buttons = new Column
        {
            new Wrap { new Button("Change", Enter<EmptyState>), new Button("Slowly", Enter<SlowState>) },
            new Wrap { new Button("Break", Enter<BrokenState>, Theme.Stop), new Button("Five windows", QueueFive, Theme.Brand) },
        };
        buttons.Place = Place.Bottom(0, 90);
        // These buttons change the state themselves, so they must not vanish with the scene they
        // were built in.
        buttons.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(buttons);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step();
        shoot("-start");
        host.Until(() => host.FindAll<InitialLoadingScreen>().Count == 0);
        host.Click("Slowly");
        // SlowState loads for 1.5 seconds, which leaves time for a picture of the closing
        // transition and, 70 frames later, one of the dark screen.
        host.Step(12);
        shoot("-closing");
        host.Step(70);
        shoot("-dark");
        host.Until(() => !_states.IsSwitching);

        // The error has to be announced before the click that causes it.
        host.Expect("BrokenState could not be entered");
        host.Click("Break");
        // The failed entry ends with a window and no loading screen; both are awaited, so that the
        // picture shows the final result.
        host.Until(() => host.FindAll<WindowFrame>().Count > 0 && host.FindAll<DefaultLoadingScreen>().Count == 0);
        shoot("-broken");
        host.Click("Start again");
        host.Until(() => host.FindAll<InitialLoadingScreen>().Count == 0 && host.FindAll<WindowFrame>().Count == 0);

        // Five windows are queued but four are awaited, as the offer does not come. The reward is
        // queued last and still comes first, while the three news windows keep their order.
        host.Click("Five windows");
        foreach (var name in (string[])["Reward", "First news", "Second news", "Third news"])
        {
            // A window is there before it takes clicks, so the wait also covers the blocked input.
            // A count of one shows that the windows do not overlap.
            host.Until(() => host.FindAll<WindowFrame>().Count == 1 && !host.Loop.Input.IsBlocked);
            if (name == "First news") shoot("-queued");
            host.Step(30);
            host.Click($"Close {name}");
            host.Step(20);
        }
    }

    /// <summary>
    /// The button does not await the switch; Play follows it through IsSwitching and the screens
    /// instead.
    /// </summary>
    void Enter<TState>() where TState : class, IGameState => _states.Enter<TState, DefaultTransition>(new EmptyStateParams()).Forget();

    /// <summary>They come in the order of the game's table, and the offer is one too many.</summary>
    void QueueFive()
    {
        _queue.Enqueue("OfferEnqueueDisplay", new DemoWindow("Offer"));
        _queue.Enqueue("PictureBoxAnnouncement", new DemoWindow("First news"));
        _queue.Enqueue("PictureBoxAnnouncement", new DemoWindow("Second news"));
        _queue.Enqueue("PictureBoxAnnouncement", new DemoWindow("Third news"));
        _queue.Enqueue("RestoreRewards", new DemoWindow("Reward"));
    }

    sealed class SlowState : GameState<EmptyStateContext, EmptyStateController, EmptyHUD>
    {
        [Inject] readonly Loop _loop = null!;

        protected override Task LoadResources(IScope? scope) => _loop.DelayUnscaled(1.5f);
    }

    sealed class BrokenState : GameState<EmptyStateContext, EmptyStateController, EmptyHUD>
    {
        /// <summary>
        /// The method is not async, so the exception leaves the call itself and no failed task is
        /// returned.
        /// </summary>
        protected override Task LoadResources(IScope? scope) => throw new InvalidDataException("Broken on purpose");
    }

    /// <summary>
    /// The action lasts as long as its window: Execute returns after the window is closed and
    /// folded, which keeps the next one waiting.
    /// </summary>
    sealed class DemoWindow(string name) : QueueAction
    {
        [Inject] readonly Canvas _canvas = null!;

        protected override async Task Execute(CancellationToken ct)
        {
            // Both the button and the frame's own close control complete this, so either one ends
            // the wait.
            var closed = new Completion();
            var window = new WindowFrame(name) { new Button($"Close {name}", () => closed.TrySet()) };
            window.Close.Clicked = () => closed.TrySet();
            _canvas.Add(window);
            // The window is destroyed in the finally block, so it also goes when the token is
            // cancelled during the opening, the wait or the folding.
            try
            {
                await window.Pop(ct);
                // Nothing else would end the wait on cancellation, so the token is made to cancel
                // the completion. The registration is dropped once the wait is over.
                using (ct.Register(() => closed.TryCancel())) await closed;
                await window.Fold(ct);
            }
            finally { window.Object.Destroy(); }
        }

        public override string ToString() => name;
    }
}
