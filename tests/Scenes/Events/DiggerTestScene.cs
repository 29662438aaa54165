/*
 * Plays the digging event from its welcome through the tutorials, several stages and the last
 * prize to the final window. Digs go through helpers on the host that aim at cells by what they
 * hide, so the scene does not depend on the layout of a field. Settle waits for calm before a
 * picture, while the burst and the flight are shot at exact frames.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Game.Economy.Offers;
using Game.Events.Digger;

namespace Scenes;

public sealed class DiggerTestScene() : EventTestScene("Digger", level: 37, days: 5)
{
    public override string About => "a dig from its welcome through both tutorials to its last prize and its end";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WaitFor<DiggerWelcomeWindow>(host);
        shoot("-welcome");
        host.Click("digger.welcome.start");
        Settle("-info");
        host.Click("event.continue");
        Settle("-tutorial1");
        var digger = host.Digger;
        host.Dig(digger.Record.Gems.First().Position);
        Settle("-tutorial2");
        host.Click(new Vector2(540, 100));
        host.Step(30);
        host.DigOut(DiggerFieldObjectType.Bonus, 1);
        Settle("-tutorial3");
        host.Step(180);
        host.DigOut(DiggerFieldObjectType.Bonus);
        host.DigOut(DiggerFieldObjectType.Gem, 1);
        host.Step(12);
        shoot("-burst");
        // The flight is shot 12 + 68 = 80 steps after the last dig, sooner than the 110 steps of
        // Settle would allow.
        host.Step(68);
        shoot("-flight");
        host.Step(30);
        host.Dig(digger.ClosedCells(DiggerFieldObjectType.Gem)[0]);
        WaitFor<OfferWindow>(host);
        shoot("-offer");
        host.Press(Key.Escape);
        host.Step(30);

        // Grants 120 of the event's score item so that digging can go on after the offer was
        // declined.
        Score(host, digger, 120);
        host.DigOut(DiggerFieldObjectType.Gem);
        Collect("-prize");
        Settle("-next");
        host.Press(Key.Escape);
        // Ends only because SkipStage raises the index, and does nothing if stage 4 is already
        // reached.
        while (digger.Record.StageIndex < 4)
            digger.SkipStage();
        Settle("-tab");
        host.Click("digger.title");
        host.Step(40);
        host.DigOut(DiggerFieldObjectType.Bonus, 3);
        host.DigOut(DiggerFieldObjectType.Gem, 2);
        foreach (
            var cell in digger.FieldSize.Cells().Where(at => (at.X + at.Y) % 3 == 0 && !digger.GetCell(at).IsUnlocked)
        )
            host.Dig(cell);
        Settle("");
        host.Canvas.Theme = Theme.Dark;
        host.DigOut(DiggerFieldObjectType.Gem);
        Collect("-loop");
        host.Step(60);
        host.Click("digger.title");
        Settle("-again");
        // Relies on the order of the cheats: the first button has to be the one that leads to the
        // final window.
        digger.BuildCheats().OfType<CheatItem.Button>().First().Execute(null);
        host.Until(() => host.FindAll<DiggerFinalWindow>().Count == 1);
        Settle("-final");

        void Settle(string shot)
        {
            host.Step(110);
            shoot(shot);
        }

        // Shoots the result 60 + 110 = 170 steps after it appears, then clicks its action to move
        // on.
        void Collect(string shot)
        {
            host.Until(() => host.FindAll<DiggerResultScreen>().Count == 1);
            host.Step(60);
            Settle(shot);
            host.Click("rewardScreen.action");
        }
    }
}
