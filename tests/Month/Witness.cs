using Game.Competitions.Battlepass;
using Game.Competitions.Leagues;
using Game.Competitions.Sprints;
using Game.Economy.Offers;
using Game.Events.Bingo;
using Game.Events.CoinStreak;
using Game.Events.PictureGallery;
using Game.Home;
using Game.Meta.Building;
using Game.Meta.Collections;
using Game.Meta.DailyBonus;
using Game.Meta.LiveOps;
using Game.Meta.MailBox;
using Game.Meta.Quests;
using Game.Tutorials;

namespace Month;

/// <summary>Notes in the diary what one visit shows, and which events are played to their end.</summary>
sealed class Witness(Diary diary, DependencyContainer project)
{
    readonly List<(string Name, WindowModel Model)> _windows = [];

    /// <summary>The windows of the last return home that nobody asked for.</summary>
    readonly HashSet<WindowModel> _greetings = [];

    /// <summary>The class names of the windows, in the order in which they opened.</summary>
    public List<string> Windows { get; } = [];

    /// <summary>Whether the player has been free to play a level since the start or the last return home.</summary>
    public bool HasArrived { get; private set; }

    /// <summary>Set while the player presses something. A window that opens at once is the answer.</summary>
    public bool IsAsked { get; set; }

    /// <summary>The return home that goes on, or <c>null</c>.</summary>
    public Homecoming? Homecoming { get; private set; }

    /// <summary>The name of the uppermost window, or <c>null</c>.</summary>
    public string? Top => _windows.FindLast(window => !window.Model.HideInitiation.IsDone).Name;

    public IEnumerable<CampaignFeatureModel> Features =>
        project
            .All<FeatureManager>()
            .SelectMany(manager => manager.Controllers)
            .Select(controller => controller.Model)
            .OfType<CampaignFeatureModel>();

    public void Arrive()
    {
        HasArrived = true;
        EndHomecoming();
    }

    /// <summary>Notes the ends that the game does not report as finished events.</summary>
    public void LookForFinishes()
    {
        foreach (var feature in Features.Where(HasReachedEnd))
            Meet(Repertoire.Finish, feature.Campaign.Content);
        foreach (var (run, share) in Progress.Read(project, Features, diary.Day))
            diary.Progress[run] = Math.Max(share, diary.Progress.GetValueOrDefault(run));
    }

    /// <summary>Complains of each event that could begin, but that the player has not met by the second visit.</summary>
    public void LookForDelays()
    {
        var names = Features.Where(IsUnmet).Select(feature => feature.ID).ToHashSet();
        foreach (var opened in diary.Unopened.Keys.Except(names).ToList())
            diary.Unopened.Remove(opened);
        foreach (var name in names)
            if ((diary.Unopened[name] = diary.Unopened.GetValueOrDefault(name) + 1) == 2)
                diary.Complain($"{name} has not opened by the second visit");
    }

    bool IsUnmet(CampaignFeatureModel feature) =>
        feature.AwaitsStart
        || feature is LiveEventModel { IsStarted: false, IsConcluded: false, LevelsLeft: 0 } run
            && run is not SprintsModel { SprintRecord.IsIntroduced: true }
            && project.Get<RequirementChecker>().Check(run.Config.Settings.PrepareRequirements);

    static bool HasReachedEnd(CampaignFeatureModel feature) =>
        feature switch
        {
            BingoModel bingo => bingo.HasCompletedLine,
            BattlepassModel pass => pass.GetFullScore() >= pass.GetChestStartScore(),
            CoinStreakModel streak => streak.Record.WinStreak >= streak.Cap,
            DailyBonusModel bonus => bonus.Record.Total.IsClaimed(bonus.Config.Settings.TotalDays),
            WeeklyQuestModel { IsActive: true } quests => quests.WeeklyProgressModel.Completed,
            PictureGalleryModel { IsActive: true } gallery => gallery.Data.Pages.All(page =>
                page.VisualStatus == GalleryPageStatus.Completed
            ),
            _ => false,
        };

    void EndHomecoming()
    {
        if (Homecoming != null)
            diary.Homecomings.Add(Homecoming);
        Homecoming = null;
    }

    void Meet(string kind, string name) => diary.Met.Add(Repertoire.Name(kind, name));

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindow(WindowEvent e)
    {
        var feature = (e.Model as FeatureWindowModel)?.Feature
            ?? Features.FirstOrDefault(one => one.OpenWindow == e.Model);
        var (kind, name) = e.Model switch
        {
            OfferWindowModel window => (Repertoire.Offer, window.Offer.Type),
            NewsMessageWindowModel window => (Repertoire.Event, window.MessageModel.Content),
            _ when feature != null => (Repertoire.Event, feature.Campaign.Content),
            _ => (Repertoire.Window, e.Window.Name),
        };
        Meet(kind, name);
        Meet(Repertoire.Window, e.Window.Name);
        LookForFinishes();

        // A window over another, or the next one of the same event, belongs to the same announcement.
        if (Homecoming != null && !IsAsked)
        {
            _greetings.Add(e.Model);
            var seen = IsResult(e, feature) ? Homecoming.Results : Homecoming.Announcements;
            if (Top == null && !Homecoming.Announcements.Contains(name))
            {
                seen.Add(name);
                Homecoming.Occasions.Add(OccasionOf(e, feature));
            }
        }
        _windows.RemoveAll(window => window.Model.HideInitiation.IsDone);
        _windows.Add((e.Window.Name, e.Model));
        Windows.Add(e.Window.Name);
    }

    /// <summary>Returns the namespace of the feature that opened a window by itself.</summary>
    string OccasionOf(WindowEvent e, CampaignFeatureModel? feature)
    {
        // Nothing says who pays a reward. It is usually part of what opens before or after it.
        if (e.Window == typeof(RewardScreen) && Homecoming!.Occasions.Count > 0)
            return Homecoming.Occasions.First();
        // A finished stage can pay a page of the album, which then opens.
        var owner = e.Model is MetaCollectionsWindowModel ? typeof(MetaSkipScreenModel) : feature?.GetType();
        return (owner ?? e.Window).Namespace!;
    }

    static bool IsResult(WindowEvent e, CampaignFeatureModel? feature) =>
        e.Model
            is RewardScreenModel
                or LeaguesLeadersScreenModel
                or MetaSkipScreenModel
                or MetaCollectionsWindowModel
                or OfferWindowModel { Offer: GoldProgressOfferModel { Guaranteed: true } }
        || feature is { KeepsCampaign: true } or LiveEventModel { IsConcluded: true };

    [EventHandler(WindowEvent.HIDE_INITIATION)]
    void OnWindowHidden(WindowEvent e)
    {
        if (Homecoming != null && _greetings.Remove(e.Model) && e.Model is not MetaSkipScreenModel)
            Homecoming.Clicks++;
    }

    [EventHandler(GameStateEvent.CHANGED, priority: int.MinValue)]
    void OnState(GameStateEvent e)
    {
        // The play button of a window may have led into a level.
        EndHomecoming();
        if (e.CurrState != typeof(MetaState))
            return;
        HasArrived = false;
        _greetings.Clear();
        Homecoming = new() { Day = diary.Day, Level = project.Get<IProgressionManager>().GlobalLevelID + 1 };
    }

    [EventHandler(EventCounterEvent.UPDATE)]
    void OnCounter(EventCounterEvent e)
    {
        if (e is { EventName: EventCounterEvent.EventCompleted, Data: LiveopsEventData data })
            Meet(Repertoire.Finish, Features.First(one => one.GetType().Name == data.LiveopsType).Campaign.Content);
    }

    [EventHandler(TutorialEvent.COMPLETED)]
    void OnTutorial(TutorialScriptDescriptor descriptor)
    {
        Meet(Repertoire.Tutorial, descriptor.Name);
        // The tutorial of an event opens its window. The album's belongs to the prize that brings its first item.
        if (Homecoming?.Announcements.Exists(descriptor.Name.StartsWith) == false)
            (descriptor.Config is MetaCollectionsTutorialConfig ? Homecoming.Results : Homecoming.Announcements).Add(
                descriptor.Name
            );
    }
}
