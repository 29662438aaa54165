using Engine.Graphics;
using Game.Empty;

namespace Game.Shell;

/// <summary>A state could not be entered: the player lands in the empty one and may start anew from there.</summary>
public sealed class GameStateFallback(Canvas canvas, EventDispatcher dispatcher) : IGameStateFallback
{
    /// <summary>Stands over everything but the loading screens.</summary>
    const int Sorting = LoadingScreens.Sorting - 1;

    public async Task Enter(IGameStateManager states)
    {
        await states.Enter<EmptyState, DefaultTransition>(new EmptyStateParams());
        ShowAlone();
    }

    /// <summary>Made of the kit's parts alone: it needs no service that could be what has failed.</summary>
    public void ShowAlone()
    {
        var window = new WindowFrame("state.trouble.name", Theme.Stop) { Sorting = Sorting };
        window.Add(new Label("state.trouble.text"));
        window.Add(new Button("state.trouble.retry", Restart));
        window.Close.Object.IsActiveSelf = false;
        canvas.Add(window);

        void Restart()
        {
            window.Object.Destroy();
            dispatcher.Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));
        }
    }
}
