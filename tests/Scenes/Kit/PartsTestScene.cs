using Engine.Graphics;
using Engine.Testing;

namespace Scenes.Kit;

public sealed class PartsTestScene : TestScene
{
    public override string About =>
        "every part of the interface kit; the gear changes the theme, the globe the language";

    Canvas _canvas = null!;

    public override void Build(DependencyContainer services)
    {
        _canvas = services.Get<Canvas>();
        DemoTexts.SetLanguage(_canvas, "en");
        _canvas.Add(new Backdrop());
        var main = new Button
        {
            Icon = IconArt.Coin,
            Text = TextKind.Title,
            FixedSize = new(0, 160),
        };
        main.Set("on", 900);
        var column = new Column
        {
            new Row
            {
                new CounterFrame(IconArt.Heart, new NumberLabel { Value = 5 }),
                new Element { Grow = 1 },
                new CounterFrame(IconArt.Coin, new NumberLabel { Value = 1250 }, () => { }),
                new Element { Grow = 1 },
                new SquareButton(Sign.Globe, () => DemoTexts.NextLanguage(_canvas)),
                new SquareButton(Sign.Gear, NextTheme),
            },
            new Row { Buttons(isUsable: true) },
            new Row { Buttons(isUsable: false) },
            new Row
            {
                new ProgressBar { Value = 0.68f, Grow = 1 },
                new Toggle { IsOn = true },
                new Toggle(),
                new Badge("3"),
                new Badge("time", Theme.Brand),
            },
            new Row
            {
                new Slider { Value = 0.45f, Grow = 1 },
                new SquareButton(Sign.Speed, tone: Theme.Gold),
                new SquareButton(Sign.Pause) { IsInteractable = false },
                new CloseCross(),
            },
            new Panel
            {
                new Tabs("daily", "weekly", "ever"),
                new Label("explain"),
                new TextField("name"),
                new ScrollArea(Ranks()) { FixedSize = new(0, 330) },
            },
            new Wrap
            {
                new Button("free", tone: Theme.Gold) { Sign = Sign.Film },
                new Button("restart", tone: Theme.Brand) { Sign = Sign.Again },
            },
            main,
        };
        column.Place = Place.Fill(40, 50, 40, 40);
        column.Align = Align.Stretch;
        column.Gap = 26;
        _canvas.Add(column);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        foreach (var theme in (Theme[])[Theme.Light, Theme.Dark])
        foreach (var language in DemoTexts.Languages)
        {
            _canvas.Theme = theme;
            DemoTexts.SetLanguage(_canvas, language);
            host.Step(2);
            shoot($"-{language}-{theme.Name}");
        }
        DemoTexts.SetLanguage(_canvas, "en");
        host.Click(host.Find<TextField>());
        host.Type("Konstantinopolitanische Dudelsackpfeife");
        host.Press(Key.SelectAll);
        shoot("-typing");
        for (var i = 0; i < 3; i++)
            host.Press(Key.Tab);
        shoot("-focus");
    }

    static IEnumerable<Element> Buttons(bool isUsable)
    {
        var group = new RichTextGroup();
        return new[] { ("play", Theme.Go), ("claim", Theme.Gold), ("more", Theme.Brand), ("leave", Theme.Stop) }.Select(
            b => new Button(b.Item1, tone: b.Item2, group: group) { IsInteractable = isUsable, Grow = 1 }
        );
    }

    static Column Ranks()
    {
        var ranks = new Column { Align = Align.Stretch, Gap = 20 };
        ranks.Add(Enumerable.Range(1, 30).Select(place => new Rank(place)));
        return ranks;
    }

    void NextTheme() => _canvas.Theme = _canvas.Theme.IsDark ? Theme.Light : Theme.Dark;

    sealed class Rank : Card
    {
        public Rank(int place)
        {
            var name = new Label(TextKind.Value) { Side = Side.Start, Grow = 1 };
            name.Set("player", place);
            Add(new Picture(IconArt.Avatar(Theme.Brand), 80));
            Add(name);
            Add(new NumberLabel { Value = 9200 - place * 137 });
        }
    }
}
