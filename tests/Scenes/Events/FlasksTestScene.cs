/*
 * Plays the flasks event from its tutorial through a solved stage to the start of the next loop.
 * FlasksPlayer makes the moves and knows the solution of the current stage, so the scene can be
 * right or wrong on purpose. Score grants moves where they would run short, and ForceStage jumps
 * ahead to a later stage.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Events.Flasks;

namespace Scenes;

public sealed class FlasksTestScene() : EventTestScene("Flasks", level: 28)
{
    public override string About => "the flasks: the tutorial, clues, a solved stage, the offer and the next loop";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var shootAfter = Timed(host, shoot);
        var player = new FlasksPlayer(host);
        WaitFor<FlasksStartWindow>(host);
        shoot("-start");
        host.Click("magicflasks.start.play");
        player.FollowTutorial(stop => shoot($"-tutorial-{stop}"));

        var flasks = player.Flasks;
        player.Place(3, 4);
        shootAfter(60, "-offer");
        host.Press(Key.Escape);
        host.Step(40);
        Score(host, flasks, 60);
        player.Place(player.Solution);
        shootAfter(150, "-colors");
        shootAfter(62, "-slosh");
        TakePrize();

        flasks.ForceStage(4);
        host.Step();
        // A wrong attempt comes first, and Rest lets it finish before the next one is placed.
        player.Place(player.Mistake);
        player.Rest();
        // Moves the third entry of the solution to the end: a, b, c, d, e becomes a, b, d, e, c.
        // The same colors are used, but only the first two are sure to be in place.
        player.Place([.. player.Solution[..2], .. player.Solution[3..], player.Solution[2]]);
        shootAfter(90, "-reveal");
        player.Place(player.Solution[0]);
        shootAfter(40, "-blots");
        host.Get<IUIThemeManager>().Toggle();
        Visit(host.Find<FlasksStageProgressView>().RewardButton, "-prizes");
        Visit(host.Find<SquareButton>(button => button.Sign == Sign.Help), "-info");
        player.Place(player.Solution);
        // Waits far longer than for the first solution, to reach a later point of the animation.
        shootAfter(340, "-full");
        TakePrize();
        WaitFor<FlasksRestartWindow>(host);
        shoot("-restart");
        host.Click("event.continue");
        shootAfter(60, "-banner");
        host.Click(host.Find<FlasksWidget>());
        shootAfter(60, "-loop");

        // Opens a window from the board, pictures it and returns to the board, so visits can
        // follow one another.
        void Visit(Element button, string name)
        {
            host.Click(button);
            shootAfter(40, name);
            host.Press(Key.Escape);
            host.Step(30);
        }

        void TakePrize()
        {
            host.Until(() => host.FindAll<RewardScreen>().Count == 1);
            shootAfter(120, "-prize");
            host.Press(Key.Escape);
            host.Step(100);
        }
    }
}
