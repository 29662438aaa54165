/*
 * Plays a league season of seven days on the game that CampaignTestScene sets up, then looks into
 * the following one. Points are added directly to the manager's league, and clock jumps of three,
 * four and one days move the script from mid-season to the results and on. Most pictures wait for
 * motion to end.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Competitions.Leagues;

namespace Scenes;

public sealed class LeaguesTestScene : CampaignTestScene
{
    public override string About => "a league season: the climb, both tops, the result and the next league";

    protected override string Row => """{"Type": "Leagues", "Start": 0, "Every": 7, "Days": 7}""";
    protected override int Level => 186;

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var settled = Settled(host, shoot);
        var manager = host.Get<LeaguesManager>();
        // The leaderboard arrives some time after the start, and the steps below use the league
        // without checking for null.
        host.Until(() => manager.Leagues?.Leaderboard != null, 1200);
        Jump(host, TimeSpan.FromDays(3));
        manager.Leagues!.AddScore(150, null, "scene");
        host.Click("meta.tab.leagues");
        // Two pictures of one opening: the first after 45 frames, during the climb, the second
        // about 100 frames later, when it has settled.
        Settled(host, shoot, frames: 45)("-climb");
        settled("");

        host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Help));
        settled("-info");
        host.Click("event.continue");
        host.Click("leagues.tab.top");
        settled("-world");
        EventTestScene.ShootInfo(host, shoot, "-topinfo");
        host.Click("leagues.tab.country");
        host.Step(120);
        host.Wheel(new(540, 500), -3);
        settled("-country");
        host.Press(Key.Escape);
        host.Step(30);

        manager.Leagues.AddScore(600, null, "scene");
        host.StartLevel();
        host.WinLevel();
        settled("-win");
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        host.Canvas.Theme = Theme.Dark;
        host.Click("meta.tab.leagues");
        host.Step(200);
        settled("-lead");
        host.Press(Key.Escape);

        // Three days have passed already, so this completes the seven and ends the season.
        Jump(host, TimeSpan.FromDays(4));
        EventTestScene.WaitFor<LeaguesLeadersScreen>(host);
        settled("-leaders");
        host.Click("event.continue");
        settled("-result");
        host.Click("rewardScreen.action");
        host.Canvas.Theme = Theme.Light;
        settled("-promotion");
        host.Click("rewardScreen.action");
        // Waits for both the new league number and its leaderboard, since the league can change
        // before its board is there.
        host.Until(() => manager.Leagues is { ActualLeague: 2, Leaderboard: not null });
        Jump(host, TimeSpan.FromDays(1));
        EventTestScene.CloseWindows(host);
        host.Click("meta.tab.leagues");
        settled("-next");
    }
}
