/*
 * Plays two streak events through their windows, wins and losses. Both scenes use inherited
 * helpers to close windows and find models, and call the models directly where playing levels
 * would take long. The coin streak still wins and loses real levels, because its flight and stake
 * appear there. The win streak drives its model alone after the welcome, and goes through three
 * runs.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Events.CoinStreak;
using Game.Events.Winstreak;

namespace Scenes;

public sealed class CoinStreakTestScene() : EventTestScene("CoinStreak", level: 39)
{
    public override string About => "the coin streak: its window, its dots, the flight onto the coins and a loss";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WaitFor<CoinStreakStartWindow>(host);
        shoot("-start");
        CloseWindows(host);
        // Sets a streak of 4 without playing for it, so that the one level won below already shows
        // a grown streak.
        Find<CoinStreakModel>(host).OnStreakChanged(4);
        host.StartLevel();
        host.WinLevel();
        host.Until(() => host.FindAll<CoinStreakMultiplierView>().Count == 5);
        Shoot(16, "-flight");
        Shoot(70, "-won");
        // Waits until the task that EnterMeta returns has finished, since the windows to close are
        // those of the home screen.
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        CloseWindows(host);
        Shoot(90, "-home");
        host.Get<IUIThemeManager>().Toggle();
        host.StartLevel();
        host.LoseLevel();
        shoot("-stake");
        host.GiveUp();
        Shoot(35, "-drain");

        void Shoot(int frames, string name)
        {
            host.Step(frames);
            shoot(name);
        }
    }
}

public sealed class WinstreakTestScene() : EventTestScene("Winstreak", level: 20)
{
    public override string About =>
        "the win streak: the welcome, a climb past two gifts, a fall, the finish and the next runs";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // With no level won the event is still locked, which is what the first click on the widget
        // shows.
        WinLevelsAndGoHome(host, 0);
        CloseWindows(host);
        host.Click(host.Find<WinstreakWidget>());
        Shoot(30, "-locked");
        WinLevelsAndGoHome(host, 1);
        WaitFor<WinstreakWelcomeWindow>(host);
        ClickInfo();
        Shoot(30, "-welcome");
        host.Click("winstreak.start");
        Shoot(45, "-summit");
        Shoot(180, "-ground");
        CloseWindows(host);

        var streak = Find<WinstreakModel>(host);
        // The seven wins go straight to the model, so the widget and then the main screen catch up
        // with them all at once.
        Win(7);
        Shoot(200, "-widget");
        host.Click(host.Find<WinstreakWidget>());
        Shoot(52, "-climb");
        TakeGifts();
        host.Get<IUIThemeManager>().Toggle();
        ClickInfo();
        Shoot(40, "-info");
        CloseWindows(host);

        streak.OnLose();
        host.Click(host.Find<WinstreakWidget>());
        Shoot(68, "-fall");
        Shoot(70, "-best");
        CloseWindows(host);

        StartNextRun();
        Shoot(225, "-next");
        CloseWindows(host);
        // The number of wins is worked out from the checkpoints of the current run, so it follows
        // the table if that changes. By now streak is the model that StartNextRun has found.
        Win(streak.CalculateCheckpointPosition(streak.Checkpoints.Count));
        streak.Click();
        TakeGifts();
        Shoot(30, "-finish");
        CloseWindows(host);

        StartNextRun();
        Shoot(30, "-record");

        // Skips four days to reach the next welcome. It then assigns streak again, because Win and
        // the calls in Play share that variable and would otherwise go on using the model found
        // before.
        void StartNextRun()
        {
            SkipDays(host, 4);
            WaitFor<WinstreakWelcomeWindow>(host);
            host.Click("winstreak.start");
            streak = Find<WinstreakModel>(host);
        }

        void Win(int count)
        {
            for (var i = 0; i < count; i++)
                streak.OnWin();
        }

        // The first 30 frames let the animation begin; without them the loop could end at once. It
        // then looks every 20 frames and presses Escape on a reward screen, which would hold the
        // animation up. The main screen has to be open, as its IsInAnimation ends the loop.
        void TakeGifts()
        {
            for (host.Step(30); host.Find<WinstreakMainScreen>().IsInAnimation; host.Step(20))
                if (host.FindAll<RewardScreen>().Count > 0)
                    host.Press(Key.Escape);
        }

        void ClickInfo() => host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Help));

        void Shoot(int frames, string name)
        {
            host.Step(frames);
            shoot(name);
        }
    }
}
