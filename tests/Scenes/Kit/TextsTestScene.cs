using Engine.Graphics;

namespace Scenes.Kit;

public sealed class TextsTestScene : TestScene
{
    public override string About => "texts: all sizes, inline colors, overflow, several scripts side by side";

    public override void Build(DependencyContainer services)
    {
        var panel = new Panel { Place = Place.Center(1000), Gap = 30 };
        foreach (var kind in Enum.GetValues<TextKind>())
            panel.Add(new Label($"{kind}: Quick wizards jog 0123456789", kind));
        panel.Add(
            new Label("Place <color=red>3 bombs</color> before <color=#10A067>time runs out</color>", TextKind.Value)
        );
        panel.Add(new Button("<color=#FFDA1A>Gold</color> for a friend"));
        panel.Add(
            new Label("One line far too long for the little room it has here, so it has to end early", TextKind.Value)
            {
                MaxLines = 1,
            }
        );
        panel.Add(
            new Label("A paragraph of several lines: it breaks between words and is straight on one side.")
            {
                Side = Side.Start,
            }
        );
        panel.Add(new Label("Ana🙂, أحمد, Иван, 田中さん, 김민준, Đặng: 1,234 ×2 ½ €", TextKind.Value));

        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(panel);
        canvas.Add(new Label("On the backdrop", TextKind.Title) { Place = Place.Bottom(0, 40) });
    }
}
