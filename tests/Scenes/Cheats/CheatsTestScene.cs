/*
 * Lays a screen of debug controls over the whole running game: a card with the balances, and below
 * it a scrolling list with one panel per section. The list stays empty until the button in the
 * card calls List, which gathers the sections of all ICheatProvider services and builds their
 * views through CheatControls. Play waits for the game to start, fills the list, then clicks
 * controls by their words and waits for the lives in ItemManager to change. Purse reads the same
 * balances in its Update, so it needs no word from the controls.
 */
using Core.Items;
using Engine;
using Engine.Graphics;
using Engine.Testing;
using Game.Items;

namespace Scenes.Cheats;

public sealed class CheatsTestScene : TestScene
{
    public override string About =>
        "the debug controls of the whole game: balances, recharging lives, an adjustable clock";

    Container _services = null!;
    Column _sections = null!;

    /// <summary>Installs the whole game, with the demo states that its start-up check requires.</summary>
    public override void Install(Container services) => new StatesTestScene().Install(services);

    public override void Build(Container services)
    {
        _services = services;
        _sections = new Column
        {
            Align = Align.Stretch,
            Gap = 24,
            Padding = new(0, 20),
        };
        var screen = new Column
        {
            new Card { new Purse(services), new SquareButton(Sign.Again, List) },
            new ScrollArea(_sections) { Grow = 1 },
        };
        (screen.Align, screen.Place) = (Align.Stretch, Place.Fill(40, 40, 40, 0));
        var cover = new Element { new Backdrop(), screen };
        // The game changes scenes while it starts, so the cover must outlive them, and the high
        // sorting value keeps it over the game's own views.
        cover.Sorting = 1000;
        cover.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(cover);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // Waits until the game has left its initial state and the switch is complete. Only then is
        // the list built, from services that are ready.
        host.Until(() =>
            host.Get<IGameStateHolder>().PrevState == typeof(InitState) && !host.Get<IGameStateManager>().IsSwitching
        );
        host.Click(host.FindAll<SquareButton>()[^1]);
        shoot("-clock");
        foreach (var spend in (string[])["-1", "-1", "-1"])
            Click("Items", spend);
        shoot("-spent");
        Click("General", "1 hour");
        // The waits compare exact counts: the hour must bring the lives to 4, and after "+300"
        // they must read 5. Changing the number of lives spent above changes the first of these.
        host.Until(() => host.Get<ItemManager>().CountOf(GameItems.Lives) == 4);
        Click("Items", "+300");
        host.Until(() => host.Get<ItemManager>().CountOf(GameItems.Lives) == 5);
        shoot("-endless");
        Click("Items", "LivesProvider");
        Click("Items", "+5");
        shoot("-coins");

        void Click(string section, string words)
        {
            // The same words, such as "-1", can occur in several sections, so only labels from the
            // named section are searched. The first match is taken, and First throws if there is
            // none.
            var label = host.FindAll<Panel>().SelectMany(Labels).First(l => l.Words == words);
            // The label may be outside the visible part of the list, so it is scrolled into view
            // and given two frames before the click.
            host.Find<ScrollArea>().ScrollTo(label);
            host.Step(2);
            host.Click(label);

            List<Label> Labels(Panel panel)
            {
                var labels = new List<Label>();
                panel.Object.Collect(labels);
                // List adds the header to a panel before any control, so the first label collected
                // is the section's name.
                return labels.Count > 0 && labels[0].Words == section ? labels : [];
            }
        }
    }

    /// <summary>Rebuilds the controls from the current state.</summary>
    void List()
    {
        _sections.Object.DestroyChildren();
        // Sections from all providers are merged before sorting, so one provider's sections need
        // not stay together.
        foreach (var section in _services.All<ICheatProvider>().SelectMany(provider => provider.Cheats).Order())
        {
            var panel = new Panel { new Label(TextKey.Literal(section.Header.TrimStart('!')), TextKind.Heading) };
            foreach (var control in section.Cheats)
                panel.Add(CheatControls.Show(control));
            _sections.Add(panel);
        }
    }

    /// <summary>Shows the balances that the controls change.</summary>
    sealed class Purse : Row
    {
        readonly Counter _lives = new(IconArt.Heart),
            _coins = new(IconArt.Coin);
        readonly Label _next = new(TextKind.Value) { Grow = 1 };
        readonly Container _services;
        /// <summary>
        /// The time last written to the label. It starts below zero, so the first real time, even
        /// 0, counts as a change.
        /// </summary>
        long _shown = -2;

        public Purse(Container services)
        {
            _services = services;
            Grow = 1;
            Add(_lives);
            Add(_next);
            Add(_coins);
        }

        protected override void Update(float dt)
        {
            // Until the game has set up the recharging of lives there is nothing to show, and the
            // balances are left as they are.
            if (_services.Get<RechargeManager>().Get(GameItems.Lives) is not { } lives)
                return;
            var items = _services.Get<ItemManager>();
            (_lives.Value, _coins.Value) = (lives.Current, items.Get<ConsumablePack>(GameItems.Coins).Amount);
            var endless = items.Get<UnlimitedPack>(GameItems.Lives).Period;
            // A running period of unlimited lives takes precedence over the time to the next life.
            // A negative result is shown as "full".
            var next = endless > 0 ? endless : lives.GetRechargeTime(full: false);
            // The label is rewritten only when the time changes, not at each update.
            if (next == _shown)
                return;
            _shown = next;
            _next.SetLiteral(next < 0 ? "full" : (endless > 0 ? "∞ " : "") + Time.WidgetFormat(next));
        }
    }
}
