/*
 * Plays the lava quest through wins, prizes, a bonus platform, a loss, the last platform and the
 * end of the event. Levels are won through the progression manager, and the return home then
 * brings up the quest's window, which Win waits for. The loss is played in a real level, since its
 * stake is pictured there. Later parts change the stage and the clock directly to avoid waiting.
 */
using Engine.Testing;
using Game.Adverts;
using Game.Events.LavaQuest;
using Game.Tutorials;

namespace Scenes;

public sealed class LavaQuestTestScene() : EventTestScene("LavaQuest", level: 46, days: 5)
{
    public override string About =>
        "the lava quest: the gathering, hops, a prize, a bonus platform, a fall and the end";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var shootAfter = Timed(host, shoot);
        // Comes first, so that no tutorial gets in the way of the windows below.
        host.Get<TutorialSwitch>().IsEnabled = false;
        WaitFor<LavaQuestStageStartWindow>(host);
        shoot("-start");
        host.Click("lavaquest.start.button");
        shootAfter(150, "-gathering");
        Await<LavaQuestInfoWindow>(40, "-info");
        host.Press(Key.Escape);
        shootAfter(40, "-shore");

        var lava = Find<LavaQuestModel>(host);
        Win(1, 60, "-hop");
        shootAfter(75, "-fall");
        Win(2, 190, "-chest");
        Await<LavaQuestRewardScreen>(190, "-prize");
        host.Press(Key.Escape);
        Await<LavaQuestStageStartWindow>(40, "-next");
        host.Click("lavaquest.start.button");
        // The next win must not come before the quest has opened its window for the new run.
        host.Until(() => lava.OpenWindow != null);
        Win(2, 400, "-bonus");
        // The platform's button is found by the placement in the event's configuration, so other
        // adverts on screen are not clicked.
        host.Click(host.Find<AdvertPlacementView>(button => button.Placement?.ID == lava.Config.AdPlacementId));
        host.Click("ads.card.collect");
        Await<RewardScreen>(120, "-gift");
        CloseWindows(host);
        shootAfter(1, "-widget");

        host.Get<IUIThemeManager>().Toggle();
        host.StartLevel();
        host.LoseLevel();
        shoot("-stake");
        host.GiveUp();
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        WaitFor<LavaQuestMainWindow>(host);
        shootAfter(10, "-loss");
        CloseWindows(host);
        shootAfter(15, "-tooltip");
        host.Click(host.Find<LavaQuestWidget>());
        shootAfter(40, "-cooldown");
        CloseWindows(host);
        lava.CurrentState.Stage = 2;
        // Gets past the cooldown that the loss started, so the quest can offer a new start.
        host.Clock.UtcNow += TimeSpan.FromMinutes(10);
        WaitFor<LavaQuestStageStartWindow>(host);
        host.Click("lavaquest.start.button");
        host.Until(() => lava.OpenWindow != null);
        Win(3, 620, "-last");
        CloseWindows(host);
        // The question is answered only by the click below, so awaiting it here would block the
        // scene.
        lava.Ask(new LavaQuestOverlayModel(lava, lava.Visual.FinalWindow)).Forget();
        shootAfter(30, "-final");
        host.Click("event.continue");
        // Five days are the whole length of this campaign, so the run is over after the jump.
        host.Clock.UtcNow += TimeSpan.FromDays(5);
        WaitFor<LavaQuestMainWindow>(host);
        shootAfter(20, "-expired");

        void Win(int levels, int frames, string name)
        {
            WinLevelsAndGoHome(host, levels);
            // Counts checks in a row, one every 30 steps, that found no window open. An open
            // window is closed with Escape and resets the count. At 10, after about 300 quiet
            // steps, the quest is clicked once; 11 and more do not click again. After 3000 steps
            // the loop gives up and the picture is taken anyway.
            var calm = 0;
            for (var i = 0; host.FindAll<LavaQuestMainWindow>().Count == 0 && i < 3000; i++)
            {
                host.Step();
                if (i % 30 != 29)
                    continue;
                calm = host.Get<WindowManager>().IsAnyShown ? 0 : calm + 1;
                if (calm == 0)
                    host.Press(Key.Escape);
                else if (calm == 10) // Behind two other windows, this one waits for a click.
                    lava.Click();
            }
            shootAfter(frames, name);
        }

        void Await<TWindow>(int frames, string name)
            where TWindow : Element
        {
            host.Until(() => host.FindAll<TWindow>().Count == 1, condition: $"{typeof(TWindow).Name} is on screen");
            shootAfter(frames, name);
        }
    }
}
