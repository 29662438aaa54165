/*
 * Walks two daily level modes through their windows, levels and day ends. Each scene hands its
 * campaign type and starting level to LevelModeTestScene and supplies one long script in PlayMode.
 * The scripts are strictly ordered: a click relies on the window awaited before it, and later
 * stages rely on the scores and wins left by earlier ones. Days end by moving
 * TimeMachine.Timelapse forward a day, not by waiting.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Events.DailyLevels;
using Game.Events.StepsLimit;

namespace Scenes;

public sealed class DailyLevelsTestScene() : LevelModeTestScene("DailyLevels", 48)
{
    public override string About => "the daily race: its level, the board, a paid replay and the day's result";

    protected override void PlayMode(HeadlessHost host, Action<string> shoot)
    {
        host.WaitFor<DailyLevelsStartWindow>();
        // Single throws unless exactly one model is running, which holds because the base scene
        // schedules one campaign.
        var mode = host.Get<DailyLevelsManager>().Models.Single();
        shoot("-start");
        host.Click("levelmodes.play");
        host.WaitFor<DailyLevelsMainWindow>();
        host.Step(40);
        shoot("");
        mode.ShowInfoWindow();
        host.WaitFor<DailyLevelsInfoWindow>();
        shoot("-info");
        host.Click("event.continue");
        host.Step(20);
        host.Click("levelmodes.play");
        host.WaitForModeLevel();
        // Only the first three moves are played, so the picture shows a level in progress;
        // FinishProof plays the rest.
        host.ClickSlots(host.ReadProof()[..3]);
        shoot("-level");
        host.FinishProof();
        host.WaitFor<DailyLevelsWinScreen>();
        host.Step(40);
        shoot("-win");
        host.Click("level.won.next");
        host.WaitFor<DailyLevelsMainWindow>();
        host.Step(32);
        shoot("-climb");
        host.Step(60);
        shoot("-replay");
        host.Click("levelmodes.replay");
        host.WaitForModeLevel();
        // The loss is forced and not awaited; the wait for the lose screen below picks it up.
        host.InState<IGameplayWinLoseManager>().Lose("scene").Forget();
        host.WaitFor<DailyLevelsLoseScreen>();
        host.Click("level.lost.again");
        host.Step(40);
        shoot("-restart");
        host.Click(host.Find<CloseCross>());
        host.WaitFor<DailyLevelsMainWindow>();
        host.Step(60);
        host.Press(Key.Escape);
        host.Step(40);
        shoot("-banner");
        mode.Show("scene");
        host.WaitFor<DailyLevelsMainWindow>();

        // With a Time of 100 the score is 80, and the day ends in the result screen. The later 3 /
        // 2 gives 150 and ends in the lose window.
        mode.SetScore(mode.CurrentLevel.Time * 4 / 5);
        EndDay();
        host.WaitFor<DailyLevelsResultScreen>();
        host.Step(40);
        shoot("-result");
        host.Click(RewardScreenModel.DefaultFooter);
        // The new day must be open before a score is set for it.
        host.Until(() => mode.CanPlay);
        host.Canvas.Theme = Theme.Dark;
        mode.SetScore(mode.CurrentLevel.Time * 3 / 2);
        EndDay();
        host.WaitFor<DailyLevelsLoseWindow>();
        shoot("-unplaced");

        void EndDay() => TimeMachine.Timelapse += TimeMachine.DAY_IN_S;
    }
}

public sealed class StepsLimitTestScene() : LevelModeTestScene("StepsLimit", 68)
{
    public override string About => "the steps limit: its tutorial, a revive, the stair of levels and the gift";

    protected override void PlayMode(HeadlessHost host, Action<string> shoot)
    {
        host.WaitFor<StepsLimitStartWindow>();
        var mode = host.Get<StepsLimitManager>().Models.Single();
        shoot("-start");
        host.Click("levelmodes.play");
        host.WaitFor<StepsLimitMainWindow>();
        shoot("");
        EventTestScene.ShootInfo(host, shoot);
        host.Click("levelmodes.play");
        host.WaitForModeLevel();
        shoot("-tutorial");
        host.Step(90);
        var proof = host.ReadProof();
        // Plays all but the last five moves. The limit is then set to two steps, which the moves
        // at ^5 and ^4 use up, so the level is lost with three moves left for FinishProof after
        // the revive. In a proof of 20 moves, 15 are played here, two run out the steps and three
        // remain.
        host.ClickSlots(proof[..^5]);
        host.InState<StepsLimitController>().SetSteps(2);
        host.ClickSlots([proof[^5]]);
        host.ClickSlot(proof[^4]);
        host.Step(10);
        shoot("-last");
        host.WaitFor<StepsLimitLoseScreen>();
        shoot("-lose");
        host.Click("stepslimit.lose.revive");
        host.Step(30);
        // The revive has to settle before the remaining moves are clicked.
        host.Until(() => host.IsLevelAtRest);
        host.FinishProof();
        // The first level is already won here, so each round starts at a win screen and ends by
        // winning the next level. With three levels a day, rounds 1 and 2 start another level, and
        // round 3 leaves through GroupCompleted before it clicks play.
        for (var level = 1; level <= mode.LevelsPerDay; level++)
        {
            host.WaitFor<StepsLimitWinScreen>();
            host.Step(30);
            if (level == 2)
                shoot("-win");
            host.Click("level.won.next");
            host.WaitFor<StepsLimitMainWindow>();
            if (mode.GroupCompleted)
                break;
            host.Step(80);
            if (level == 1)
                shoot("-climbed");
            host.Click("levelmodes.play");
            host.WaitForModeLevel();
            host.WinAtOnce();
        }
        host.WaitFor<StepsLimitResultScreen>();
        host.Step(90);
        shoot("-gift");
        host.Click(RewardScreenModel.DefaultFooter);
        host.Step(60);
        shoot("-banner");

        TimeMachine.Timelapse += TimeMachine.DAY_IN_S;
        host.Until(() => mode.CanPlay);
        host.Canvas.Theme = Theme.Dark;
        // Counts a win without playing, so that the day ends on a stair that was begun but not
        // completed, which brings the finish window.
        mode.OnLevelWin();
        mode.Show("scene");
        host.WaitFor<StepsLimitMainWindow>();
        TimeMachine.Timelapse += TimeMachine.DAY_IN_S;
        host.WaitFor<StepsLimitFinishWindow>();
        shoot("-finish");
    }
}
