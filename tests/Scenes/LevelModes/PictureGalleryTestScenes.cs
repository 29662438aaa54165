/*
 * Drives the picture gallery from its locked widget to a completed page, and draws the gallery's
 * pictures on one sheet. GalleryTestScene raises the player's level with Advance and opens
 * pictures in between; its order matters, since each stage relies on the level and the finished
 * pictures left by the one before. Open clicks a picture's tile, and Win solves the level that
 * follows and returns to the gallery. PicturesTestScene plays nothing and only reads the picture
 * files.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Core.UI;
using Game.Events.PictureGallery;
using Game.Lives;
using Game.Meta.Building;
using Game.Services.Admin;
using Game.Tutorials.UI;
using Game.Widgets;

namespace Scenes;

public sealed class GalleryTestScene() : LevelModeTestScene("PictureGallery", 1)
{
    public override string About =>
        "the picture gallery: its unlock, both tutorials, every way to open a picture, a full page";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Clock.Step = 1 / 30.0;
        host.Until(() => host.Get<IGameStateHolder>().CurrState == typeof(CoreState));
        // Eleven fives and four ones add 59 levels to the first, which gives 60. The gallery is
        // still locked there, and the single +1 in PlayMode unlocks it. Advance also goes home,
        // which base.Play waits for.
        Advance(host, [.. Enumerable.Repeat("+5", 11), "+1", "+1", "+1", "+1"]);
        base.Play(host, shoot);
    }

    protected override void PlayMode(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        host.Click(host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!);
        host.Step(10);
        shoot("-widget-locked");
        Advance(host, "+1");
        var gallery = host.Get<PictureGalleryManager>().Model!;
        host.Step(10);
        shoot("-unlock1");
        // The model drops this flag once the unlock has been presented, so the first picture falls
        // during the presentation and the second just after it.
        host.Until(() => !gallery.IsUnlockUnseen);
        host.Step(3);
        shoot("-unlock2");
        host.Until(() => host.FindAll<TutorialVeil>().Count > 0);
        host.Step(30);
        shoot("-widget");
        host.Click(host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!);
        host.WaitFor<PictureGalleryInfoWindow>();
        shoot("-info");
        host.Click("event.continue");
        host.Step(20);
        shoot("");
        Open(1);
        host.WaitFor<PictureBoxAnnouncementWindow>();
        shoot("-announcement");
        host.WaitForModeLevel();
        // The tutorial guides the first two moves, each pictured before its click. The third hint
        // is closed by clicking its veil, and FinishProof then plays on from the third move.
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
        // Tile 4 is still locked, so this click starts no level and the script turns to tile 3.
        // The same tile opens after the four levels added below.
        Open(4);
        host.Step(5);
        shoot("-locked");
        Open(3);
        Win();

        host.Press(Key.Escape);
        Advance(host, "+1", "+1", "+1", "+1");

        host.Step(20);
        shoot("-newpicture");
        host.Click(host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!);
        host.WaitFor<PictureGalleryMainWindow>();
        host.Step(30);
        Open(4, "-by-level");
        Win("-level-picture");
        // The advert stands between the tile and its level, so it must be collected before Win
        // waits for the level.
        Open(5, "-by-advert");
        host.Step(30);
        shoot("-advert");
        host.Click("ads.card.collect");
        Win("-advert-picture");

        host.Press(Key.Escape);
        Advance(host, "+5", "+5", "+5", "+1", "+1");
        host.Step(60);
        host.Click(host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!);
        host.WaitFor<PictureGalleryMainWindow>();
        host.Step(100);
        Open(2);
        Win();

        host.Press(Key.Escape);
        host.Get<IUIThemeManager>().Toggle();
        // Without steps no level is added: the call only closes windows, refills lives and enters
        // home again under the toggled theme.
        Advance(host);
        host.Step(60);
        host.Click(host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!);
        host.WaitFor<PictureGalleryMainWindow>();
        host.Step(100);
        // Pictures 1, 3, 4, 5 and 2 are done, so this one completes the page. Its win leads to the
        // result screen and not to the main window, which is why Win can't be used here.
        Open(6, "-by-coins");
        host.WaitForModeLevel();
        shoot("-large");
        host.JamPicture();
        shoot("-jam");
        host.Click("core.lose.revive");
        host.Step(60);
        shoot("-revived");
        host.SortPicture(new(1));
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

        // Clicks the tile with this index. It is scrolled into view first, and one step lets the
        // new position take effect before the click. A name takes a picture just before the click.
        void Open(int id, string? name = null)
        {
            var tile = host.Find<GalleryLevelView>(tile => tile.Level.Config.Index == id);
            host.Find<StagesGalleryView>().Scroll.ScrollTo(tile);
            host.Step();
            if (name != null)
                shoot(name);
            host.Click(tile);
        }

        // Expects a picture that was just opened, and a win that leads back to the main window. A
        // name takes a picture of the solved level before the win screen is left.
        void Win(string? name = null)
        {
            host.WaitForModeLevel();
            host.FinishProof();
            host.Step(30);
            if (name != null)
                shoot(name);
            host.Click("level.won.next");
            host.WaitFor<PictureGalleryMainWindow>();
            host.Step(100);
        }
    }

    /// <summary>Raises the level with the admin panel's stepper, which enters it, and goes home.</summary>
    static void Advance(HeadlessHost host, params string[] steps)
    {
        host.Step(20);
        host.Press(Key.F1);
        Click("Progression");
        foreach (var step in steps)
            Click(step);
        host.Press(Key.F1);
        // The boosters of the skipped levels are handed over.
        host.Step(90);
        // Stops after ten rounds, so a window that Escape doesn't close can't hang the run.
        for (var i = 0; i < 10 && host.Get<WindowManager>().IsAnyShown; i++)
        {
            host.Press(Key.Escape);
            host.Step(90);
        }
        // The levels cost no lives, and bring no blocks, whose presentation would hide the widgets.
        host.Get<LivesManager>().RecoverLives();
        var building = host.Get<IProfileManager>().Get<MetaBuildingProfile>();
        // A building level of 0 stays as it is; another value is raised to the global level, which
        // leaves no skipped blocks to present.
        if (building.CurrentLevel != 0)
            building.CurrentLevel = host.Get<IProgressionManager>().GlobalLevelID;
        host.Until(host.Get<IGameStateGateway>().EnterMeta());

        void Click(string text)
        {
            // The button is looked up by its key at each click, and scrolled into view because the
            // panel's list can be longer than the screen.
            var button = host.FindAll<AdminButton>().Find(button => button.Key == text)!;
            button.Object.FindInParents<ScrollArea>()!.ScrollTo(button);
            host.Step();
            host.Click(button);
            host.Step(2);
            // A step button enters the new level, so the switch must end before the next click.
            // The 30 further steps give a hard level time to open its intro, which is then waited
            // out.
            host.Until(() => !host.Get<IGameStateManager>().IsSwitching);
            host.Step(30);
            host.Until(() => host.FindAll<HardLevelIntroWindow>().Count == 0);
        }
    }
}

public sealed class PicturesTestScene : TestScene
{
    public override string About => "all pictures of the gallery on one sheet";

    public override void Build(DependencyContainer services)
    {
        var sheet = new Grid
        {
            Columns = 4,
            Cell = new(250),
            Gap = new(16, 50),
            Pack = Align.Center,
            Place = Place.Center(1080),
        };
        // Two-character names are matched, so 07.json is taken and 100.json is not. They are
        // sorted because GetFiles promises no order.
        foreach (var file in Directory.GetFiles(services.Get<Content>().PathOf("levels/pictures"), "??.json").Order())
            sheet.Add(new Picture(GalleryArt.Framed(BeadGrid.Parse(file, File.ReadAllText(file)))));
        services.Get<Canvas>().Add([new Backdrop(), sheet]);
    }
}
