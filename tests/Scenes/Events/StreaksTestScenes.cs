/*
 * Shows two streak events, each from its welcome through wins to a loss. The coin streak is played
 * in real levels, as its multiplier and coin flight appear there. The win streak mostly calls
 * OnWin and OnLose on the model and then opens its screen, which animates from the old position to
 * the new one. Its later runs are reached by moving the clock.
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
        var shootAfter = Timed(host, shoot);
        WaitFor<CoinStreakStartWindow>(host);
        shoot("-start");
        CloseWindows(host);
        // Sets a streak of 4 so that the one win below shows a high multiplier.
        Find<CoinStreakModel>(host).OnStreakChanged(4);
        host.StartLevel();
        host.WinLevel();
        // The views appearing is the zero point for the two shots, at 16 and 16 + 70 = 86 steps.
        host.Until(() => host.FindAll<CoinStreakMultiplierView>().Count == 5);
        shootAfter(16, "-flight");
        shootAfter(70, "-won");
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        CloseWindows(host);
        shootAfter(90, "-home");
        host.Get<IUIThemeManager>().Toggle();
        host.StartLevel();
        host.LoseLevel();
        shoot("-stake");
        host.GiveUp();
        shootAfter(35, "-drain");
    }
}

public sealed class WinstreakTestScene() : EventTestScene("Winstreak", level: 20)
{
    public override string About =>
        "the win streak: the welcome, a climb past two gifts, a fall, the finish and the next runs";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var shootAfter = Timed(host, shoot);
        // With a count of 0 no level is won, and the call only waits for home and enters it again.
        WinLevelsAndGoHome(host, 0);
        CloseWindows(host);
        host.Click(host.Find<WinstreakWidget>());
        shootAfter(30, "-locked");
        // One win takes the player past the level at which the event was still locked.
        WinLevelsAndGoHome(host, 1);
        WaitFor<WinstreakWelcomeWindow>(host);
        ClickInfo();
        shootAfter(30, "-welcome");
        host.Click("winstreak.start");
        shootAfter(45, "-summit");
        shootAfter(180, "-ground");
        CloseWindows(host);

        var streak = Find<WinstreakModel>(host);
        Win(7);
        shootAfter(200, "-widget");
        host.Click(host.Find<WinstreakWidget>());
        shootAfter(52, "-climb");
        TakeGifts();
        host.Get<IUIThemeManager>().Toggle();
        ClickInfo();
        shootAfter(40, "-info");
        CloseWindows(host);

        streak.OnLose();
        host.Click(host.Find<WinstreakWidget>());
        shootAfter(68, "-fall");
        shootAfter(70, "-best");
        CloseWindows(host);

        StartNextRun();
        shootAfter(225, "-next");
        CloseWindows(host);
        // Asks for the position of the last checkpoint and wins that many times, which takes a
        // fresh run to its end.
        Win(streak.CalculateCheckpointPosition(streak.Checkpoints.Count));
        streak.Click();
        TakeGifts();
        shootAfter(30, "-finish");
        CloseWindows(host);

        StartNextRun();
        shootAfter(30, "-record");

        void StartNextRun()
        {
            // Four days are the default length of an event in the base class, so the present run
            // ends and the next begins.
            SkipDays(host, 4);
            WaitFor<WinstreakWelcomeWindow>(host);
            host.Click("winstreak.start");
            // The new run has its own model, and Win and the later calls read this shared
            // variable, so it has to be replaced here.
            streak = Find<WinstreakModel>(host);
        }

        void Win(int count)
        {
            for (var i = 0; i < count; i++)
                streak.OnWin();
        }

        void TakeGifts()
        {
            // A reward screen can hold up the climb, so it is closed whenever one is found, until
            // the main screen is still. The first 30 steps let the animation begin, or the loop
            // would end at once.
            for (host.Step(30); host.Find<WinstreakMainScreen>().IsInAnimation; host.Step(20))
                if (host.FindAll<RewardScreen>().Count > 0)
                    host.Press(Key.Escape);
        }

        void ClickInfo() => host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Help));
    }
}
