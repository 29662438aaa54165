using System.Diagnostics.CodeAnalysis;
using Game.Competitions.Tournaments;
using Game.Core.UI;
using Game.Identity;
using Game.Meta.LiveOps;
using Game.Requirements;
using Game.Score;
using Game.Services.Campaigns;
using Game.Services.Kestrane;

namespace Game.Competitions.Leagues;

public interface ILeagueStanding
{
    /// <summary>The player's place in the running league, or 0 without one.</summary>
    int PlayerActualPlace { get; }
}

/// <summary>Gives access to the running season, and lets seasons run one after another.</summary>
sealed class LeaguesManager(
    TournamentManager tournaments,
    PlayerManager player,
    IProfileManager profiles,
    IProgressionManager progression,
    KestraneManager kestrane,
    Loop loop
) : ILeagueStanding, IWinScreenLeagues
{
    public LeaguesModel? Leagues => tournaments.GetModel<LeaguesModel>();

    public int PlayerActualPlace => Leagues is { IsActive: true } season ? season.PlayerActualPlace : 0;

    /// <summary>Whether a season is running, or has a result and is about to be loaded.</summary>
    public bool HasUnsettledSeason =>
        Leagues != null
        || profiles
            .Get<LCProfile>()
            .Profiles.OfType<LoadableTournamentProfile>()
            .SelectMany(family => family.Records)
            .Any(campaign =>
                !campaign.IsCompleted
                && campaign.Tournament.Records.Exists(run =>
                    run is { Data: LeaguesData, StartedAt: > 0, Status: < LiveEventStatus.Fulfill }
                )
                && kestrane
                    .Manifest.GetLoadableCampaigns()
                    .Any(listed => listed.ID == campaign.ID && listed.Status == KestraneStatus.ACTIVE)
            );

    /// <summary>The levels to win until the player may join a season.</summary>
    public int LevelsLeft =>
        Seasons
            .SelectMany(season => ((LeaguesConfig)season.Config).Settings.ProduceRequirements)
            .OfType<RequirementCoreLevel>()
            .Select(requirement => requirement.Value - progression.GlobalLevelID)
            .Append(0)
            .Max();

    IEnumerable<LiveEventController> Seasons =>
        tournaments.Controllers.OfType<LiveEventController>().Where(controller => controller.Config is LeaguesConfig);

    public bool TryGetPlaceholderInjection([NotNullWhen(true)] out IUIModuleInjection? injection)
    {
        injection = Leagues is { IsActive: true } season ? new LeaguePlaceholderInjection(season, player) : null;
        return injection != null;
    }

    public bool TryGet(out IReadOnlyList<IScoreStrategy> strategies)
    {
        strategies = Leagues?.Strategies ?? [];
        return strategies.Count > 0;
    }

    /// <summary>Starts a season that has been waiting for the one that is being disposed.</summary>
    public async Task ProduceNextSeason()
    {
        await loop.NextFrame();
        foreach (var season in Seasons.ToList())
            if (((TournamentProfile)season.Data).Records.Exists(run => run.Status == LiveEventStatus.Unknown))
                season.Produce();
    }
}

sealed class LeaguesNotificationProducer : FeatureNotifications<LeaguesModel>
{
    public const string NOTIFICATION_LEAGUE_START = "league_start";
    public const string NOTIFICATION_GLOBAL_START = "global_start";
    public const string NOTIFICATION_LEAGUE_MIDST = "league_midst";
    public const string NOTIFICATION_LEAGUE_CROWN = "league_crown";
    public const string NOTIFICATION_GLOBAL_CROWN = "global_crown";

    public override IReadOnlyList<string> NotificationKeys { get; } =
    [
        NOTIFICATION_LEAGUE_START,
        NOTIFICATION_GLOBAL_START,
        NOTIFICATION_LEAGUE_MIDST,
        NOTIFICATION_LEAGUE_CROWN,
        NOTIFICATION_GLOBAL_CROWN,
    ];

    public override IReadOnlyList<Notification> ProduceNotification(string debugKey) => Planned(debugKey);

    protected override (long From, long Till)? Plan(LeaguesModel model, string key, NotificationData data) =>
        key switch
        {
            _ when !model.IsStarted => null,
            NOTIFICATION_LEAGUE_START or NOTIFICATION_GLOBAL_START => At(
                model.Record.InitiateTimestamp + data.Delay,
                data.Range
            ),
            NOTIFICATION_LEAGUE_MIDST => At(model.Record.InitiateTimestamp + model.Countdown / 2, data.Range),
            _ => BeforeEnd(model, data.Delay, data.Range),
        };
}
