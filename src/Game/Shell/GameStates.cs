using Engine.Graphics;
using Game.Core;
using Game.Empty;

namespace Game.Shell;

/// <summary>The configurations of the shell's game states.</summary>
public static class GameStates
{
    public static IReadOnlyList<GameStateConfig> All =>
        [
            CoreInstaller.State,
            new(
                nameof(EmptyState),
                "Empty",
                () => new Element { new Backdrop(), new UIPool() },
                state =>
                {
                    state
                        .Bind<EmptyStateContext>()
                        .From(s => new EmptyStateContext(
                            s.Get<IGameStateHolder>().Params as EmptyStateParams ?? new()
                        ));
                    state.Bind<EmptyStateController>();
                }
            )
            {
                AudioConfigs = [new("audio/Home")],
            },
        ];
}
