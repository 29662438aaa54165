using Engine.Graphics;
using Engine.Testing;
using Game.Events.PictureGallery;
using Game.Testing;
using Game.Tutorials.UI;
using Game.Widgets;

namespace Scenes;

public sealed class GalleryTestScene() : LevelModeTestScene("PictureGallery", 61)
{
    public override string About => "the picture gallery: both tutorials, a picture, a full page and its prize";

    protected override void PlayMode(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<TutorialVeil>().Count > 0);
        var gallery = host.Get<PictureGalleryManager>().Model!;
        host.Step(30);
        shoot("-widget");
        host.Click(host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!);
        host.WaitFor<PictureGalleryInfoWindow>();
        shoot("-info");
        host.Click("event.continue");
        host.Step(20);
        shoot("");
        host.Click(host.Find<GalleryLevelView>(tile => tile.Level.Config.Index == 1));
        host.WaitFor<PictureBoxAnnouncementWindow>();
        shoot("-announcement");
        host.WaitForModeLevel();
        foreach (var (step, slot) in host.ReadProof()[..2].Index())
        {
            host.Step(30);
            shoot($"-tutorial{step + 1}");
            host.ClickSlot(slot);
        }
        host.Step(40);
        shoot("-tutorial3");
        host.Click(host.Find<TutorialVeil>());
        host.Step(20);
        host.Until(() => host.IsLevelAtRest);
        host.FinishProof();
        host.Step(20);
        shoot("-finished");
        host.WaitFor<PictureBoxWinScreen>();
        host.Step(40);
        shoot("-win");
        host.Click("level.won.next");
        host.WaitFor<PictureGalleryMainWindow>();
        host.Step(18);
        shoot("-beads");
        host.Step(60);
        host.Find<StagesGalleryView>().Scroll.Offset = 760;
        host.Step();
        shoot("-locked");

        host.Canvas.Theme = Theme.Dark;
        foreach (var id in (int[])[2, 3, 4, 5])
            gallery.OnLevelWin(id);
        host.Click(host.Find<GalleryLevelView>(tile => tile.Level.Config.Index == 6));
        host.WaitForModeLevel();
        shoot("-large");
        host.InState<IGameplayWinLoseManager>().Lose("scene").Forget();
        host.WaitFor<PictureBoxLoseScreen>();
        shoot("-lose");
        host.Click("core.lose.revive");
        host.Step(20);
        host.WinAtOnce();
        host.Click("level.won.next");
        host.WaitFor<PictureGalleryResultScreen>();
        host.Step(90);
        shoot("-prize");
        host.Click("picturegallery.stagecomplete.continue");
        host.Step(60);
        shoot("-next");
        host.Click("picturegallery.main.tab2");
        host.Step(10);
        shoot("-pages");
    }
}

public sealed class PicturesTestScene : TestScene
{
    public override string About => "all pictures of the gallery on one sheet";

    public override void Build(Container services)
    {
        var sheet = new Grid
        {
            Columns = 4,
            Cell = new(250),
            Gap = new(16, 50),
            Pack = Align.Center,
            Place = Place.Center(1080),
        };
        foreach (var file in Directory.GetFiles(services.Get<Content>().PathOf("levels/pictures"), "??.json").Order())
            sheet.Add(new Picture(GalleryArt.Framed(BeadGrid.Parse(file, File.ReadAllText(file)))));
        services.Get<Canvas>().Add([new Backdrop(), sheet]);
    }
}
