/*
 * Plays one sprint from the locked widget to the prize, with pictures on the way. The inherited
 * helpers win levels, add scores and close windows, while Play clicks what a player would click.
 * The order matters, as each part starts from the state that the one before has left.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Competitions.Sprints;

namespace Scenes;

public sealed class SprintsTestScene() : EventTestScene("TournamentSprints", level: 41)
{
    public override string About => "a sprint: the locked widget, the welcome, the race and the prize";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // Winning no level just brings the game home, so the widget is met while it is still
        // locked. The single win further down unlocks the sprint.
        WinLevelsAndGoHome(host, 0);
        CloseWindows(host);
        host.Click(host.Find<SprintsWidget>());
        Shoot(30, "-locked");
        WinLevelsAndGoHome(host, 1);
        WaitFor<SprintsWelcomeWindow>(host);
        Shoot(1, "-welcome");
        ClickInfo();
        Shoot(30, "-prizes");
        host.Click("sprints.start");
        Shoot(120, "-start");
        CloseWindows(host);

        var sprint = Find<SprintsModel>(host);
        // Moves the clock ahead instead of stepping through 25 minutes of frames.
        host.Clock.UtcNow += TimeSpan.FromMinutes(25);
        Score(host, sprint, 7);
        CloseWindows(host);
        Shoot(150, "-widget");
        host.Click(host.Find<SprintsWidget>());
        Shoot(540, "-race");
        host.Get<IUIThemeManager>().Toggle();
        ClickInfo();
        Shoot(40, "-info");
        CloseWindows(host);
        Score(host, sprint, 3);
        // Waits for the player's track on screen rather than for the model, so the two pictures
        // below are timed from the visible finish: 20 frames after it, then 180 more.
        host.Until(() =>
            host.FindAll<SprintsParticipantProgressView>().Exists(track => track is { IsPlayer: true, Finished: true })
        );
        Shoot(20, "-finish");
        Shoot(180, "-reward");

        void ClickInfo() => host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Help));

        void Shoot(int frames, string name)
        {
            host.Step(frames);
            shoot(name);
        }
    }
}
