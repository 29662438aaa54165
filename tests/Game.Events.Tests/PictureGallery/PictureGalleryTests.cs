using Engine.Graphics;
using Game.Adverts;
using Game.Core;
using Game.Events.LevelModes;
using Game.Events.PictureGallery;
using Game.Events.Tests.LevelModes;
using Game.Home;
using Game.Items;
using Game.Meta.LiveOps;
using Game.Services.Campaigns;
using Game.Widgets;
using Kernel.Boosters;
using Kernel.Configs;
using Kernel.Level;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Session;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Game.Events.Tests.PictureGallery;

public sealed class PictureGalleryLifeTests : FeatureLifeTests
{
    public override Type ModelType => typeof(PictureGalleryModel);
    protected override string CampaignType => "PictureGallery";
    protected override int Level => 61;
    protected override int Days => 0;
    protected override string[] Signals => [];
    protected override string PrizeSource => "pg_group_complete";
    protected override int Prize => 250;

    protected override EventGame Create() =>
        ModeGame.Create<PictureGalleryModel>(project => project.Bind<Visitor>().Eager());

    protected override void Earn(EventGame game)
    {
        for (var id = 1; id <= 6; id++)
            ((PictureGalleryModel)game.Model!).OnLevelWin(id);
    }

    /// <summary>The page is paid when the player next comes home and looks.</summary>
    protected override void PassEnd(EventGame game) => game.Player.GoHome();

    /// <summary>Opens the gallery at home while a prize waits, and stays until it is handed in.</summary>
    sealed class Visitor(PictureGalleryManager manager, Loop loop)
    {
        [EventHandler(GameStateEvent.READY)]
        async Task OnReady(Type currState)
        {
            if (currState != typeof(MetaState) || manager.Model is not { } gallery)
                return;
            if (
                gallery.Data.Pages[0]
                is not { Status: GalleryPageStatus.Completed, VisualStatus: not GalleryPageStatus.Completed } page
            )
                return;
            using var blocked = loop.Input.Block(this);
            gallery.Record.InfoWindowShow = true;
            gallery.Click();
            await loop.Until(() => page.VisualStatus == GalleryPageStatus.Completed);
        }
    }
}

public sealed class PictureGalleryTests : IDisposable
{
    readonly ScriptedAdverts _adverts = new();
    readonly EventGame _game;

    public PictureGalleryTests() =>
        _game = ModeGame.Create<PictureGalleryModel>(project => project.Bind(_adverts).OnlyFor<LevelModePayments>());

    PictureGalleryModel Gallery => (PictureGalleryModel)_game.Model!;
    LevelModel Level => _game.Host.ModeLevel;
    Type? State => _game.Host.Get<IGameStateHolder>().CurrState;

    public void Dispose() => _game.Dispose();

    [Theory, InlineData(30), InlineData(144)]
    public void Every_picture_is_won_by_its_proof(int frameRate)
    {
        Start();
        _game.Host.Clock.Step = 1.0 / frameRate;
        foreach (var id in Enumerable.Range(1, 24))
        {
            Enter(id);
            Assert.InRange(_game.Host.ReadProof().Length, 8, 32);
            _game.Host.FinishProof();
            _game.Host.WaitFor<PictureBoxWinScreen>();
            Assert.Equal(GalleryLevelStatus.Completed, StatusOf(id));
        }
    }

    [Fact]
    public void The_migration_sorts_and_locks_the_pages_of_a_real_record()
    {
        Start();
        var profile = new Profile("old");
        profile.Add(_game.Host.Get<IProfileManager>().Get<ECProfile>());
        var saved = profile.Read("ECProfile")!.SelectToken("..GalleryData.Pages")!;
        profile.CurrentVersion = new(1, 1, 0);
        profile.Edit("ECProfile", record =>
        {
            var pages = (JArray)record.SelectToken("..GalleryData.Pages")!;
            pages[1]["Status"] = nameof(GalleryPageStatus.Unlocked);
            pages[1]["Levels"]![0]!["Status"] = nameof(GalleryLevelStatus.Available);
            pages.ReplaceAll(pages.Reverse().ToList());
        });

        _game.Host.Until(_game.Host.Get<IProfileDataMigration>().Migrate(profile));

        Assert.Equal($"{saved}", $"{profile.Read("ECProfile")!.SelectToken("..GalleryData.Pages")}");
    }

    [Fact]
    public void A_hasty_player_wins_and_a_random_one_comes_to_an_end()
    {
        Start();
        var random = new Random(1);
        foreach (var id in Enumerable.Range(1, 24))
        {
            Enter(id);
            _game.Host.SortPicture(random);
            Assert.Equal(LockedValue.Win, Level.Locked);
            _game.Host.WaitFor<PictureBoxWinScreen>();
            if (id % 3 != 0)
                continue;

            Enter(id);
            _game.Host.Until(() =>
            {
                var cells = Level.GetObjects<PictureSlotModel>().Where(cell => cell.CanExtract).ToList();
                if (cells.Count > 0)
                    _game.Host.InState<TapHandler>().Tap(cells[random.Next(cells.Count)], default);
                _game.Host.Step(random.Next(20));
                return _game.Host.InState<GameplayTimeManager>().IsPaused;
            });
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_play_button_leads_through_a_picture_into_the_main_game(bool skipsWinScreen)
    {
        Start(level: 62);
        if (skipsWinScreen)
            _game.Host.Get<BalanceConfig>().FtueSettings.PictureBoxContinueWithoutWinScreenLevels.Add(1);
        _game.Player.SetCount(GameItems.Lives, 2);
        _game.Player.Get<ICoreRunner>().Play("meta");
        _game.Host.WaitForModeLevel();
        Assert.Equal((1, "core"), (Level.LevelID, Level.Source));

        var slots = Level.Conveyor.Slots.Count;
        _game.Host.JamPicture();
        _game.Host.Click("core.lose.revive");
        _game.Host.Step(30);
        Assert.Equal(slots + 3, Level.Conveyor.Slots.Count);
        _game.Host.Until(_game.Host.InState<IGameplayWinLoseManager>().Retry("test"));
        _game.Host.WaitForModeLevel();
        Assert.Equal((2, 2), (Level.Attempt, _game.Player.CountOf(GameItems.Lives)));

        _game.Host.WinAtOnce();
        if (!skipsWinScreen)
            _game.Host.Click("level.won.next");
        _game.Host.Until(() => State == typeof(CoreState));
        _game.Player.WaitForLevel();
        Assert.Equal((61, 25), (Level.LevelID, _game.PaidBy("picture_box_win")));
        Assert.Equal(3, _game.Host.FindAll<Boosters.UI.CoreHelperButton>().Count);
    }

    [Fact]
    public void A_picture_without_a_win_screen_leads_back_to_the_gallery_which_counts_it()
    {
        Start();
        _game.Host.Get<BalanceConfig>().FtueSettings.PictureBoxContinueWithoutWinScreenLevels.Add(1);
        Enter(1);
        _game.Host.WinAtOnce();

        _game.Host.WaitFor<PictureGalleryMainWindow>();
        Assert.Equal("auto", _game.Host.Events("pg_open")[^1]["source"]);
        _game.Host.Step(300);
        Assert.Equal(1 / 6f, _game.Host.Find<GalleryPageView>().Object.Find<DeckBar>()!.Value, 0.001f);
    }

    [Fact]
    public void A_jam_is_not_revived_without_a_booster_that_lengthens_the_conveyor()
    {
        Start();
        Enter(1);
        ((List<HelperInfo>)_game.Host.Get<BalanceConfig>().Helpers).RemoveAll(booster =>
            booster.HelperParams is ConveyorSlotHelperParams
        );

        _game.Host.JamPicture();

        Assert.DoesNotContain(_game.Host.FindAll<Button>(), button => button.Key == "core.lose.revive");
    }

    [Fact]
    public void A_revive_does_not_go_on_for_ever_if_a_block_fits_no_cell()
    {
        const string Name = "levels/pictures/01";
        Start();
        var assets = _game.Host.Get<AssetRegistry>();
        var level = Json.Parse(assets.Load<string>(Name));
        foreach (var (cell, block) in level["PictureSlots"]!.Zip(level["BlockColors"]!))
            cell["Color"] = block["Color"];
        level["PictureSlots"]![0]!["Color"] = 2;
        assets.Remove(Name);
        assets.Add(new(Name, Name, typeof(string), () => level.ToString(), IsTemplate: true));
        Enter(1);
        _game.Host.ClickSlot(Level.GetObjects<PictureSlotModel>()[0].ID);

        _game.Host.Click("core.lose.revive");
        _game.Host.Until(() => _game.Host.FindAll<PictureBoxLoseScreen>().Count == 0);
        _game.Host.WaitFor<PictureBoxLoseScreen>();
    }

    [Fact]
    public void A_damaged_picture_is_reported_once_and_bars_nothing()
    {
        _game
            .Configure("PictureGallery", "levels/pictures/01", "campaigns/PictureGallery/bad.json")
            .Calendar.Write("PictureGallery/bad.json", "{");
        Start(level: 62);
        _game.Host.Expect("Picture 1 cannot be played and is skipped");
        for (var i = 0; i < 2; i++)
        {
            _game.Player.WaitForLevel();
            _game.Player.GoHome();
        }
        Assert.Single(_game.Host.Lines, line => line.Contains("is skipped:"));

        _game.Host.Expect("The level cannot be played");
        Gallery.PlayLevel(Picture(1));
        _game.Host.WaitFor<AlertWindow>();
        _game.Host.Press(Key.Escape);
        _game.Host.WaitFor<PictureGalleryMainWindow>();
        _game.Host.Pixels();
        Assert.Equal(GalleryLevelStatus.Available, StatusOf(1));
        Enter(2);
    }

    [Fact]
    public void Pictures_open_by_level_advert_and_coins()
    {
        Start();
        Assert.Equal([2, 2, 2, 1, 1, 1, 0], Enumerable.Range(1, 7).Select(id => (int)StatusOf(id)));

        _game.Player.SkipTo(65);
        _game.Player.GoHome();
        Assert.Equal([4], Gallery.Data.UnlockedLevels);
        Assert.True(_game.Host.Get<Badges.BadgeDisplayManager>().HasNotify(Gallery.ID));

        foreach (var result in (AdvertResult[])[AdvertResult.Dismiss, AdvertResult.Success])
        {
            Assert.Equal(GalleryLevelStatus.Locked, StatusOf(5));
            Gallery.PlayLevel(Picture(5));
            _adverts.Playing.SetResult(result);
            _game.Host.Step();
        }
        _game.Host.WaitForModeLevel();
        Assert.Equal((5, "gallery_advert"), (Level.LevelID, Level.Source));
        _game.Player.GoHome();

        _game.Player.SetCount(GameItems.Coins, 149);
        Gallery.PlayLevel(Picture(6));
        _game.Host.Step(30);
        _game.CloseWindows();
        Assert.Equal((GalleryLevelStatus.Locked, 0), (StatusOf(6), _game.PaidBy("pg_unlock_level")));
    }

    [Fact]
    public void A_kill_after_paying_or_winning_loses_nothing()
    {
        Start();
        var states = _game.Installation.RecordWrites(() =>
        {
            Gallery.PlayLevel(Picture(6));
            Gallery.PlayLevel(Picture(6));
            _game.Host.WaitForModeLevel();
            _game.Host.WinAtOnce();
            _game.Host.WaitFor<PictureBoxWinScreen>();
        });

        HashSet<(GalleryLevelStatus, int)> outcomes = [];
        foreach (var files in states.DistinctBy(files => Convert.ToHexString(files[Profile.FILE_NAME])))
        {
            _game.Installation.Files = files;
            _game.Start().CloseWindows();
            outcomes.Add((StatusOf(6), _game.Player.CountOf(GameItems.Coins)));
        }
        outcomes.Remove((GalleryLevelStatus.Locked, 1000));
        Assert.Equal([(GalleryLevelStatus.Available, 850), (GalleryLevelStatus.Completed, 875)], outcomes);
    }

    [Fact]
    public void The_widget_shows_that_a_full_page_waits_for_its_prize()
    {
        Start();
        for (var id = 1; id <= 6; id++)
            Gallery.OnLevelWin(id);
        _game.Player.GoHome();
        _game.Host.Until(() => Look() == WidgetLook.Claim);

        Gallery.Click();
        _game.Host.WaitFor<PictureGalleryResultScreen>();
        _game.CloseWindows();
        _game.Host.Until(() => Look() == WidgetLook.Running);

        WidgetLook Look() => _game.Host.Find<PictureGalleryWidget>().Object.Find<WidgetFace>()!.Look;
    }

    [Fact]
    public void The_name_of_a_page_stays_above_its_pictures_when_the_window_is_turned()
    {
        Start();
        _game.Host.Resize(720, 1280);
        Gallery.Record.InfoWindowShow = true;
        Gallery.Click();
        _game.Host.WaitFor<PictureGalleryMainWindow>();
        _game.Host.Step(60);
        var page = _game.Host.Find<GalleryPageView>();
        var list = page.Object.FindInParents<ScrollArea>()!;
        list.Offset = 400;

        _game.Host.Resize(1366, 768);
        _game.Host.Step();

        Assert.InRange(list.ViewBox.Max.Y - page.Object.Find<DeckBar>()!.ViewBox.Max.Y, 0, 100);
    }

    [Fact]
    public void Pages_open_by_the_total_at_the_next_entry_and_survive_a_smaller_configuration()
    {
        Start();
        foreach (var id in (int[])[1, 2, 3, 5])
            Gallery.OnLevelWin(id);
        Assert.Equal(GalleryPageStatus.Locked, Gallery.Data.Pages[1].Status);
        _game.Player.GoHome();
        Assert.Equal([1, 1, 0, 0], Gallery.Data.Pages.Select(page => (int)page.Status));
        Assert.Equal(["seaside", "garden"], _game.Host.Events("pg_group_unlock").Select(e => e["group_id"]));

        _game.Configure("PictureGallery", @"(?s)\{\s*""Index"": 3,\s*""Level"".*?\},", "");
        _game.Configure("PictureGallery", @"(?s),\s*\{\s*""Id"": ""sky"".*?(?=\n    \],)", "");
        _game.Start();
        Gallery.Click();
        _game.CloseWindows();
        _game.Installation.Quit();
        _game.Start();

        Assert.Equal((3, 4), (Gallery.GalleryController.Pages.Count(), Gallery.Data.Pages.Count));
        Assert.Null(Gallery.GetLevel(3));
        Assert.Contains(
            "\"Index\":3,\"Attempt\":0,\"Status\":\"Completed\"",
            _game.Installation.Read(Profile.FILE_NAME)
        );
    }

    [Fact]
    public void A_gap_in_the_pages_refuses_the_campaign()
    {
        _game.Configure("PictureGallery", @"(""sky"",\s*""Index"": )4", "${1}5").Start("Pages: Index");

        Assert.Null(_game.Model);
    }

    [Fact]
    public void The_widget_opens_although_a_finished_building_greets_the_player()
    {
        var player = _game.StartAtHome(57).Player;
        for (var i = 0; i < 6; i++)
            player.Progression.LevelWin(checkGroup: false);
        player.WaitForLevel();
        player.GoHome();
        Assert.True(Gallery.IsUnlockUnseen);
        _game.Host.Until(() => _game.Windows.Exists(window => window is RewardScreenModel), frames: 3000);
        _game.CloseWindows();
        _game.Host.Until(() => !Gallery.IsUnlockUnseen);
    }

    void Start(int level = 61)
    {
        _game.StartAtHome(level).Player.SetCount(GameItems.Coins, 1000);
        _game.Host.Clock.Step = 1 / 20.0;
        _game.CloseWindows();
        Gallery.Record.InfoWindowShow = true;
    }

    GalleryLevel Picture(int id) => Gallery.GalleryController.Levels.Single(level => level.Config.Index == id);

    GalleryLevelStatus StatusOf(int id) => Gallery.Data.GetLevelRecord(id)!.Status;

    void Enter(int id)
    {
        _game.Host.Until(
            _game
                .Host.Get<IGameStateGateway>()
                .EnterGameplay(new PictureBoxStateParams(Gallery, new(id, "test")), default)
        );
        _game.Host.WaitForModeLevel();
    }
}
