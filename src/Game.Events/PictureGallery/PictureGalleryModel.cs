using Game.Adverts;
using Game.Boosters;
using Game.Events.LevelModes;
using Game.Requirements;

namespace Game.Events.PictureGallery;

/// <summary>A permanent gallery of picture levels on pages. It plays and opens pictures, and pays for full pages.</summary>
sealed class PictureGalleryModel(
    PictureGalleryConfig config,
    PictureGalleryRecord record,
    GalleryLevelsRepository repository,
    PictureGalleryTracker tracker,
    IGameplayEntryCoordinator coordinator,
    IProgressionManager progression,
    IGameStateHolder states,
    NoticeController notices
) : LevelModeModel, IPictureBoxModelContext
{
    const string PLACEMENT_ID = "rewarded_pg_unlock_level";
    const float ActivationNoticeDelay = 0.5f;

    /// <summary>How many levels before it opens the gallery's locked widget appears.</summary>
    const int LevelsAnnounced = 10;

    public override string Name => "PictureGallery";
    public override PictureGalleryConfig Config => config;
    public override PictureGalleryRecord Record => record;
    public override PictureGalleryVisual Visual => config.Visual;
    public override long Countdown => -1;

    // The widget's visibility depends on this and is polled, so it must not allocate.
    public override int LevelsLeft
    {
        get
        {
            if (IsActive)
                return 0;
            var left = 1;
            for (var i = 0; i < config.ActivateRequirements.Count; i++)
                if (config.ActivateRequirements[i] is RequirementCoreLevel level)
                    left = Math.Max(left, level.Value - progression.GlobalLevelID);
            return left;
        }
    }

    public GalleryController GalleryController { get; private set; } = null!;
    public GalleryRedirect Redirect { get; private set; } = null!;
    public GalleryData Data => record.GalleryData;

    /// <summary>Whether the gallery was activated in this session and its widget has yet to show that.</summary>
    public bool IsUnlockUnseen { get; set; }

    public IAdvertPlacement? UnlockPlacement => Payments.FindPlacement(PLACEMENT_ID);
    public string AnnouncementTemplate => Visual.AnnouncementWindow;
    public HelpersAvailabilityConfig HelpersAvailability => config.GameplayBalance.HelpersAvailability;

    protected override LevelModeBalance GameplayBalance => config.GameplayBalance;
    protected override bool HasWidget => LevelsLeft <= LevelsAnnounced;
    protected override bool PreparesAtLoad => true;

    public override ILevelInfo? GetLevel(int levelId) => repository.GetLevel(levelId);

    public override int GetLevelAttempt(int levelId) => Data.GetLevelRecord(levelId)?.Attempt ?? 0;

    public override ILevelReward? GetLevelReward() => config.GameplayBalance.LevelCompleteReward;

    public override void OnLevelStart(int levelId)
    {
        Data.LastPlayedLevel = levelId;
        Data.SetNew(levelId, false);
        if (Data.GetLevelRecord(levelId) is { } level)
            level.Attempt++;
    }

    public void OnLevelWin(int levelId) => GalleryController.CompleteLevel(levelId);

    public override void Click() => Show("widget");

    /// <summary>Plays a picture, opens it first if it is locked, or says why it cannot be played.</summary>
    public void PlayLevel(GalleryLevel level) =>
        RunExclusive(() =>
                level.Record.Status switch
                {
                    GalleryLevelStatus.Initial => Refuse("picturegallery.main.stage.locked.alert"),
                    GalleryLevelStatus.Locked => UnlockLevel(level),
                    GalleryLevelStatus.Available => EnterCore(level.Config.Index, "gallery_free"),
                    _ => EnterCore(level.Config.Index, "gallery_replay"),
                }
            )
            .Forget();

    /// <summary>Pays for a full page, once, and moves it to the finished ones.</summary>
    /// <returns>The reward window, or <c>null</c> if there is none.</returns>
    public IUILifecycle? GiveReward(GalleryPage page)
    {
        if (page.Record.VisualStatus == GalleryPageStatus.Completed)
            return null;
        var payload = PayloadGenerator.Generate();
        page.Record.VisualStatus = GalleryPageStatus.Completed;
        page.Record.NotificatorRequested = true;
        Data.LastPlayedLevel = 0;
        tracker.TrackPageComplete(page.Config.Id, payload);
        if (page.Config.CompleteReward is not { IsEmpty: false } prize)
            return null;
        var reward = new RewardModel(TransactionType.Game, payload, prize, "pg_group_complete")
        {
            Header = "picturegallery.stagecomplete.header",
            Notice = "picturegallery.stagecomplete.desc",
            Footer = "picturegallery.stagecomplete.continue",
        };
        var screen = new RewardScreenModel(
            reward.Rewards,
            [new RewardChestInjection(ChestKind.Red)],
            Visual.ResultScreen
        )
        {
            Header = reward.Header,
            Notice = reward.Notice,
            Footer = reward.Footer,
        };
        return Rewards.StoreAndApply(reward, screen);
    }

    public override IEnumerable<CheatItem> BuildCheats()
    {
        if (!IsActive)
            return [];
        var open = GalleryController.FirstPage(GalleryPageStatus.Unlocked).Record;
        var level = open?.Levels.FirstOrDefault(level => level.Status == GalleryLevelStatus.Available)?.Index ?? 1;
        var page = GalleryController.FirstPage(GalleryPageStatus.Locked).Record?.Index ?? 1;
        return
        [
            Stepper("PlayLevel", level, index => EnterCore(Math.Max(1, index), "admin").Forget()),
            Stepper("CompleteLevel", level, GalleryController.CompleteLevel),
            Stepper("UnlockPage", page, index => SetPages(found => found.Index == index, GalleryLevelStatus.Available)),
            Stepper("CompletePage", page, index =>
                SetPages(found => found.Index == index, GalleryLevelStatus.Completed)
            ),
            CheatItem.Button.Do("UnlockAllPages", () =>
                SetPages(found => found.Status == GalleryPageStatus.Locked, GalleryLevelStatus.Available)
            ),
        ];
    }

    protected override bool OnInitialize()
    {
        repository.Register(config);
        GalleryController = new(Data, repository, Checker, tracker);
        GalleryController.Initialize();
        Redirect = new(this, Checker, Services);
        coordinator.Register(Redirect, GalleryRedirect.Priority);
        return true;
    }

    protected override void OnDispose()
    {
        coordinator.Unregister(Redirect);
        repository.Unregister(config);
    }

    protected override void Prepare() => Activate();

    protected override void OnActivate()
    {
        IsUnlockUnseen = true;
        GalleryController.TryUpdateData();
        tracker.TrackActivate();
        AnnounceActivation().Forget();
    }

    protected override void OnStateChanged(Type state)
    {
        if (state.Name != Visual.DisplayState || !IsActive)
            return;
        GalleryController.TryUpdateData();
        if (states.PrevState != typeof(PictureBoxCoreState))
            SetBadge(GalleryController.HasUnlockedLevel);
    }

    protected override WindowModel MainWindow(string source)
    {
        SetBadge(false);
        Data.ClearNew();
        if (!record.MainWindowShow)
            foreach (var (_, level) in GalleryController.Levels)
                level.VisualStatus = level.Status;
        record.MainWindowShow = true;
        Dispatcher.Dispatch(new PictureGalleryEvent(PictureGalleryEvent.WINDOW_OPENED, this));
        tracker.TrackGalleryOpen(GalleryController.FirstPage(GalleryPageStatus.Unlocked).Config?.Id, source);
        return new PictureGalleryMainWindowModel(this);
    }

    protected override void OnOpened(string source)
    {
        if (record.InfoWindowShow)
            return;
        record.InfoWindowShow = true;
        ShowInfoWindow();
    }

    protected override LevelModeStateParams CreateRequest(GameParams gameParams) =>
        new PictureBoxStateParams(this, gameParams);

    async Task AnnounceActivation()
    {
        await Loop.Delay(ActivationNoticeDelay, DestroyToken);
        Dispatcher.Dispatch(new PictureGalleryEvent(PictureGalleryEvent.ACTIVATED, this));
        SetBadge(true);
    }

    Task Refuse(string notice)
    {
        notices.Show(new TextNoticeModel(notice));
        return Task.CompletedTask;
    }

    Task UnlockLevel(GalleryLevel level) =>
        level.Config.UnlockData switch
        {
            RequirementPictureUnlockData => Refuse("picturegallery.main.level.locked.saga.alert"),
            AdsPictureUnlockData when UnlockPlacement is { } placement => Buy(
                level,
                Payments.TryWatch(placement),
                "gallery_advert"
            ),
            ConsumablePictureUnlockData price => Buy(
                level,
                Payments.TryPay(price.Cost, "pg_unlock_level"),
                "gallery_coins"
            ),
            _ => Task.CompletedTask,
        };

    async Task Buy(GalleryLevel level, Task<bool> payment, string source)
    {
        if (!await payment)
            return;
        level.Record.Status = GalleryLevelStatus.Available;
        (OpenWindow as PictureGalleryMainWindowModel)?.Refresh();
        await EnterCore(level.Config.Index, source);
    }

    CheatItem Stepper(string label, int value, Action<int> apply)
    {
        var number = new CheatItem.IncrementInt(value, next => next, 1, 5);
        return new CheatItem.GroupH(number, CheatItem.Button.Do(label, Apply, CheatAction.Hide));

        void Apply()
        {
            apply(number.Value);
            GalleryController.TryUpdateData();
        }
    }

    void SetPages(Func<GalleryPageRecord, bool> which, GalleryLevelStatus levels)
    {
        foreach (var page in Data.Pages.Where(which))
        {
            page.Status = GalleryPageStatus.Unlocked;
            foreach (var level in page.Levels)
                level.Status = levels;
        }
        GalleryController.TryUpdateData();
    }
}
