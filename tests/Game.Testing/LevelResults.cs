using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Core.UI;
using Kernel.View;

namespace Game.Testing;

/// <summary>Enters levels and gives them a result without playing them, for tests and scenes of what follows.</summary>
public static class LevelResults
{
    extension(HeadlessHost host)
    {
        /// <summary>Enters the next level from anywhere, and waits until it has begun.</summary>
        public void StartLevel()
        {
            host.Until(() => !host.Get<IGameStateManager>().IsSwitching);
            if (host.Get<IGameStateHolder>().CurrState == typeof(CoreState))
                WaitUntilStill(host);
            var request = new CoreStateParams(new GameParams(host.Get<IProgressionManager>().ActiveLevelID, "test"));
            host.Until(host.Get<IGameStateGateway>().EnterCore(request, GameplayEntryOptions.None));
            WaitUntilStill(host);
        }

        /// <summary>Wins the open level and waits for the win screen.</summary>
        public void WinLevel()
        {
            WinLose.Win("test").Forget();
            host.Until(() => host.FindAll<WinScreen>().Count == 1);
        }

        /// <summary>Loses the open level and waits for the offer of a revive.</summary>
        public void LoseLevel()
        {
            WinLose.Lose("test").Forget();
            host.Until(() => host.FindAll<WindowFrame>().Count == 1);
            host.Step(45);
        }

        /// <summary>Closes the lose window and its warnings, until only another try is offered.</summary>
        public void GiveUp()
        {
            for (
                var i = 0;
                !host.FindAll<Button>().Exists(button => button is { IsDefault: true, Key: "level.lost.again" });
                i++
            )
            {
                if (i == 5)
                    throw new InvalidOperationException("The lose window does not offer another try");
                host.Click(host.FindAll<WindowFrame>()[^1].Object.Find<CloseCross>()!);
                host.Step(45);
            }
        }
    }

    static IGameplayWinLoseManager WinLose => Resolve<IGameplayWinLoseManager>();

    static void WaitUntilStill(HeadlessHost host)
    {
        host.Step(10);
        host.Until(() => !Resolve<ViewManager>().Animations.AnimationsGraph.IsLockedAny);
    }

    static T Resolve<T>() => InjectionContext.Instance.Container!.Get<T>();
}
