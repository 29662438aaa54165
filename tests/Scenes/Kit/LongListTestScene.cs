using Engine.Graphics;
using Engine.Testing;

namespace Scenes.Kit;

public sealed class LongListTestScene : TestScene
{
    public override string About => "a recycling list of 10,000 rows, and scroll bars in both directions";

    public override void Build(DependencyContainer services)
    {
        var strip = new Row { Padding = new(0, 10) };
        for (var i = 1; i <= 12; i++)
            strip.Add(new Button(TextKey.Literal($"{i}")));
        var sideways = new ScrollArea(strip, isSideways: true) { Place = Place.Fill(0, 0, 0, ScrollBar.Thickness) };

        var panel = new Panel { Place = Place.Center(960, 1600), Align = Align.Stretch };
        panel.Add(new RecyclingList<Entry>(120, () => new(), (row, i) => row.Show(i)) { Count = 10_000, Grow = 1 });
        var footer = new Element { Place = Place.Top(190) };
        footer.Add(sideways);
        footer.Add(new ScrollBar(sideways));
        panel.Add(footer);

        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(panel);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step();
        shoot("");
        host.Canvas.Theme = Theme.Dark;
        foreach (var bar in host.FindAll<ScrollBar>())
            host.Click(bar);
        shoot("-scrolled");
    }

    sealed class Entry : Card
    {
        readonly Label _name = new(TextKind.Value);

        public Entry() => Add(_name);

        public void Show(int index) => _name.SetLiteral($"Row {index + 1}");
    }
}
