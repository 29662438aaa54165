/*
 * Plays one sprint from the locked widget to the reward, on the set-up of EventTestScene at level
 * 41. Winning no level leaves the widget locked, and winning one brings the welcome window, from
 * which the race is started. The model is fetched after that start, and points are then scored on
 * it directly.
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
        var shootAfter = Timed(host, shoot);
        WinLevelsAndGoHome(host, 0);
        CloseWindows(host);
        host.Click(host.Find<SprintsWidget>());
        shootAfter(30, "-locked");
        WinLevelsAndGoHome(host, 1);
        WaitFor<SprintsWelcomeWindow>(host);
        shootAfter(1, "-welcome");
        ClickInfo();
        shootAfter(30, "-prizes");
        host.Click("sprints.start");
        shootAfter(120, "-start");
        CloseWindows(host);

        var sprint = Find<SprintsModel>(host);
        host.Clock.UtcNow += TimeSpan.FromMinutes(25);
        Score(host, sprint, 7);
        CloseWindows(host);
        shootAfter(150, "-widget");
        host.Click(host.Find<SprintsWidget>());
        shootAfter(540, "-race");
        host.Get<IUIThemeManager>().Toggle();
        ClickInfo();
        shootAfter(40, "-info");
        CloseWindows(host);
        // With the seven points above this makes ten, which brings the player to the finish.
        Score(host, sprint, 3);
        // The track reaches its end some frames after the score changes, so the script waits for
        // the view, not the model.
        host.Until(() =>
            host.FindAll<SprintsParticipantProgressView>().Exists(track => track is { IsPlayer: true, Finished: true })
        );
        shootAfter(20, "-finish");
        shootAfter(180, "-reward");

        void ClickInfo() => host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Help));
    }
}
