/*
 * Puts the editor's generated form, a field group, a pooled list and a color menu into one tool
 * window, without starting the game. They meet in a single BlockColorData: the form edits it, the
 * group shows its stored color, and the list logs what each button did. Play presses the buttons
 * by their labels, so renaming one breaks the sequence.
 */
using System.Numerics;
using Editor.Colors;
using Editor.Windows;
using Engine.Graphics;
using Engine.Testing;
using Kernel.Blocks;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Scenes;

public sealed class EditorFormsTestScene : TestScene
{
    public override string About => "the editor's generated form, field group, pooled list and color menu";

    public override void Install(DependencyContainer services) =>
        CoreKernelInstaller.InstallPalettes(services, Content.Find());

    public override void Build(DependencyContainer services)
    {
        var canvas = services.Get<Canvas>();
        canvas.Design = CanvasDesign.Filling(new(960, 540));
        canvas.Theme = Theme.Dark;
        var root = new ToolRoot(canvas, services.Get<Loop>().Input, new(canvas));
        canvas.Add(root);
        var window = new ModalWindow(root);
        window.SetTitle("Forms");

        var block = new BlockColorData();
        var form = FieldContainer.Create(block);
        window.Body.Add(form.Root);
        window.Body.AddSeparator();

        var applied = new UIFieldGroup(window.Body.AddColumn());
        // The property is looked up by reflection, and nameof makes a rename fail at compile time
        // instead of returning null here.
        var property = typeof(BlockColorData).GetProperty(nameof(block.Color))!;
        applied.AddField(new UINumberFieldContainer<int>(property, applied.Root.AddNumber("Stored color", 0)));

        var scroll = new ScrollArea(new Column { Gap = 2, Align = Align.Stretch });
        // The fixed height of 80 keeps a growing log from stretching the window, as the list
        // scrolls inside it.
        window.Body.Append(new Element { scroll }).Place = Place.Top(80);
        var log = new Lines(scroll);

        var menu = new SelectColorContextMenu(
            root,
            services.Create<ColorPaletteManager>(new LevelModel(Kernel.KernelMechanics.Plan, new(), new()))
        );
        window.Footer.AddButton("Clear", log.ClearAll);
        // Picking a color only adds a line to the log, and the block keeps its color.
        window.Footer.AddButton("Pick", () => menu.Show(new Vector2(40, 480), color => log.AddItem($"Picked {color}")));
        window.Footer.AddButton("Revert", () => Write(form.Revert));
        window.Footer.AddButton("Apply", () => Write(form.Apply), ButtonStyle.Primary);
        window.Show();

        // The action runs first, so the group and the log read the block as Apply or Revert left
        // it. Revert logs a line too.
        void Write(Action write)
        {
            write();
            applied.Update(block);
            log.AddItem($"Stored {block.Color}, {block.Shape}, spring {block.Spring}");
        }
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Resize(1280, 800);
        // Clear removes the line of the first Apply, so the log ends with one "Stored" and one
        // "Picked" line. The last Pick leaves the menu open for the picture.
        foreach (var button in (string[])["Apply", "Clear", "Spring", "Apply", "Pick", "3", "Pick"])
            host.Click(button);
        shoot("");
    }

    sealed class Lines(ScrollArea scroll) : ScrollContainer<Line, string>(scroll)
    {
        protected override void InitializeItem(Line item) => item.Label.MaxLines = 1;
    }

    sealed class Line : ScrollItem<string>
    {
        public Label Label { get; } = ToolText.Quiet("");

        /// <summary>
        /// A pooled line is bound again to other strings, so this has to replace the whole text.
        /// </summary>
        public override void Bind(string model)
        {
            base.Bind(model);
            Label.SetLiteral(model);
        }

        public override Element GetElement() => Label;
    }
}
