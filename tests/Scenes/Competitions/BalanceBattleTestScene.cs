/*
 * Plays a balance battle on the whole game, which CampaignTestScene sets up with a calendar of the
 * single row given here. The first scene goes from the welcome to the prize, jumping the clock
 * through the four days and setting scores directly on the model. The second inherits the row and
 * level but has its own Play, which scores nothing and waits for the final window.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Competitions.BalanceBattle;
using Game.Economy.Offers;

namespace Scenes;

public class BalanceBattleTestScene : CampaignTestScene
{
    public override string About => "a balance battle from its welcome to its prize, and its offer";

    protected override string Row => """{"Type": "BalanceBattle", "Start": 0, "Every": 14, "Days": 4}""";
    protected override int Level => 66;

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var settled = Settled(host, shoot, frames: 120);
        host.Until(() => host.FindAll<BalanceBattleWelcomeWindow>().Count == 1, 1200);
        settled("-welcome");
        host.Click("balancebattle.welcome.start");
        settled("-info");
        host.Click("event.continue");
        settled("-start");

        var battle = host.Get<BalanceBattleManager>().Model!;
        Jump(host, TimeSpan.FromDays(1));
        battle.SetScore(520, null, "scene", 520);
        host.Step(120);
        host.Click(host.FindAll<GrandPrizeButton>()[^1]);
        settled("");
        host.Click(host.Find<CloseCross>());
        host.Step(30);
        // With the day already jumped this makes 95.5 of the event's 96 hours, so the battle is in
        // its last half hour. The jump of one hour further down then carries it past the end.
        Jump(host, TimeSpan.FromHours(71.5));
        settled("-tab");

        host.Get<EventDispatcher>().Dispatch(new SwitchMenuEvent(SwitchMenuEvent.RETURN_HOME));
        host.Get<IGameStateGateway>().EnterMeta(null).Forget();
        // The return home is not awaited, so the script waits for the offer window itself, for up
        // to 1200 frames.
        host.Until(() => host.FindAll<OfferWindow>().Count == 1, 1200);
        settled("-offer");
        host.Press(Key.Escape);
        host.Click("meta.tab.events");
        host.Click("balancebattle.title");
        // The first number is the new total and the last is the gain: 700 - 520 = 180.
        battle.SetScore(700, null, "scene", 180);
        settled("-alert");

        host.Canvas.Theme = Theme.Dark;
        Jump(host, TimeSpan.FromHours(1));
        settled("-won");
        host.Click("event.continue");
        settled("-prize");
    }
}

public sealed class BalanceLossTestScene : BalanceBattleTestScene
{
    public override string About => "a balance battle in which the player does nothing";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<BalanceBattleWelcomeWindow>().Count == 1, 1200);
        host.Step(30);
        // Dismisses the welcome without pressing its start button.
        host.Press(Key.Escape);
        host.Step(60);
        Jump(host, TimeSpan.FromDays(4));
        host.Until(() => host.FindAll<BalanceBattleFinalWindow>().Count == 1);
        Settled(host, shoot)("");
    }
}
