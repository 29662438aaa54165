/*
 * Takes the pass through a full season of 28 days and into the next, photographing it locked,
 * open, bought, full and ended. Play is one long script in which each step relies on the state
 * left by the one before, so moving or removing a step affects the later pictures. The local
 * functions at its end hold the repeated moves: entering and winning a level, opening the pass,
 * buying a tier and scoring up to a total. They share the variable pass, which is replaced when
 * the new season starts.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Competitions.Battlepass;
using Game.Core;
using Game.Economy.Offers;
using Game.Home;

namespace Scenes;

public sealed class BattlepassTestScene() : EventTestScene("BattlepassGlobal", level: 30, days: 28)
{
    public override string About => "the pass: its widget, every state of its cells and its chest, and both tiers";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var shootAfter = Timed(host, shoot);
        // With no level won the widget is still locked. The single win further down is what makes
        // the pass available.
        WinLevelsAndGoHome(host, 0);
        CloseWindows(host);
        host.Click(host.Find<BattlepassWidget>());
        shootAfter(30, "-locked");
        WinLevelsAndGoHome(host, 1);
        WaitFor<BattlepassMainScreen>(host);
        var pass = Find<BattlepassGlobalModel>(host);
        CloseWindows(host);
        WinLevel();
        // The pass opens by itself once the building has grown.
        host.Step(300);
        CloseWindows(host);
        Score(host, pass, 11);
        shootAfter(360, "-widget");
        host.Click("bank.title");
        shootAfter(120, "-shop");
        CloseWindows(host);

        Open();
        shoot("-ready");
        ShootInfo(host, shoot);
        host.Click(Cell("0_3_0"));
        shootAfter(24, "-claim");
        shootAfter(150, "-ladder");
        host.Click(Cell("0_5_0"));
        shootAfter(30, "-notreached");
        host.Step(200);
        host.Click(Cell("0_4_0"));
        shootAfter(120, "-advert");
        host.Step(300);
        host.Press(Key.Escape);
        // Waits for the cell's own status after the advert is closed, because the click on the
        // cell alone does not claim the reward.
        host.Until(() => Cell("0_4_0").Status == BattlepassRewardItemStatus.Claimed);
        shootAfter(20, "-watched");
        host.Click("battlepass.activate");
        shootAfter(60, "-offer");
        Buy(0);
        shootAfter(200, "-premium");
        host.Get<IUIThemeManager>().Toggle();
        host.Click("battlepass.upgrade");
        shootAfter(60, "-upgrade");
        Buy(1, "-gold");
        CloseWindows(host);
        EnterLevel();
        shootAfter(60, "-freebooster");
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        CloseWindows(host);

        // One point past the second last entry in the table, so the last level is still ahead and
        // the chest comes after it.
        ScoreUpTo(pass.Table.Levels[^2] + 1);
        Open();
        shootAfter(30, "-chestnext");
        CloseWindows(host);
        ScoreUpTo(pass.GetChestStartScore() + 24);
        Open();
        shootAfter(200, "-filling");
        // Several square buttons are on the screen, so the one that sits inside the chest view is
        // picked.
        host.Click(
            host.FindAll<SquareButton>().First(button => button.Object.FindInParents<BattlepassChestView>() != null)
        );
        shootAfter(40, "-chestinfo");
        CloseWindows(host);
        // Together with the 24 points above, this puts the score 54 past the chest's start, enough
        // for the picture of a full chest.
        Score(host, pass, 30);
        Open();
        shootAfter(240, "-full");
        host.Click(host.Find<BattlepassChestView>());
        shootAfter(8, "-chestopens");
        shootAfter(120, "-chestprize");
        host.Click(RewardScreenModel.DefaultFooter);
        shootAfter(150, "-emptied");

        // As many days as the event lasts, so the season ends wherever in it the script stands.
        SkipDays(host, 28);
        shootAfter(90, "-end");
        CloseWindows(host);
        // The rest of the run is in Arabic, so the next season's pictures also show the
        // right-to-left layout.
        host.Get<ILocalizationManager>().SetNewLocale(Locale.AR);
        WinLevelsAndGoHome(host, 0);
        CloseWindows(host);
        // The new season has its own model. ScoreUpTo reads the variable at each call, so after
        // this line it scores in the new season.
        pass = Find<BattlepassGlobalModel>(host);
        Open();
        shoot("-nextseason");
        CloseWindows(host);
        ScoreUpTo(pass.GetChestStartScore() + 60);
        Open();
        shootAfter(420, "-fulllocked");
        CloseWindows(host);
        EnterLevel();
        // Here the season ends during a level, while the skip above happened at home.
        SkipDays(host, 28);
        shootAfter(90, "-endinlevel");

        BattlepassRewardItemView Cell(string id) => host.Find<BattlepassRewardItemView>(cell => cell.Cell.ID == id);

        // Adds only the difference: with 40 points in hand, a target of 100 scores 60. The target
        // should not be below the present score.
        void ScoreUpTo(int points) => Score(host, pass, points - pass.GetFullScore());

        void EnterLevel()
        {
            var states = host.Get<IGameStateHolder>();
            InjectionContext.Instance.Container!.Get<ICoreRunner>().Play("scene");
            // Returns only when the level is entered and the switch is complete, so callers can
            // use gameplay services at once.
            host.Until(() => states.CurrState == typeof(CoreState) && !host.Get<IGameStateManager>().IsSwitching);
            CloseWindows(host);
        }

        void WinLevel()
        {
            EnterLevel();
            // The win is not awaited; the 330 frames before the picture give it time to play out
            // before the return home.
            InjectionContext.Instance.Container!.Get<IGameplayWinLoseManager>().Win("scene").Forget();
            shootAfter(330, "-win");
            host.Until(host.Get<IGameStateGateway>().EnterMeta());
        }

        void Open()
        {
            host.Click(host.Find<BattlepassWidget>());
            host.Step(120);
            // Opening can play an animation of varying length, so clicks and pictures wait for its
            // end, for up to 1200 frames after the first 120.
            host.Until(() => !host.Find<BattlepassMainScreen>().IsInAnimation, frames: 1200);
        }

        void Buy(int tier, string? picture = null)
        {
            // The tier is the position among the price buttons now on the screen. The reward
            // screen must be closed at the end, or it would cover the next step.
            host.Click(host.FindAll<OfferPriceButton>()[tier]);
            host.Click("purchase.demo.take");
            WaitFor<RewardScreen>(host);
            if (picture != null)
                shootAfter(90, picture);
            host.Click(RewardScreenModel.DefaultFooter);
        }
    }
}
