using Game.Competitions.BalanceBattle;
using Game.Competitions.Battlepass;
using Game.Competitions.Leagues;
using Game.Competitions.Sprints;
using Game.Events.Bingo;
using Game.Events.Cascades;
using Game.Events.CoinStreak;
using Game.Events.Digger;
using Game.Events.Flasks;
using Game.Events.LavaQuest;
using Game.Events.PictureGallery;
using Game.Events.StepsLimit;
using Game.Events.Winstreak;
using Game.Meta.Collections;
using Game.Meta.DailyBonus;
using Game.Meta.LiveOps;
using Game.Meta.Quests;

namespace Month;

/// <summary>Says how far a player has come in each event, from 0 to 1.</summary>
static class Progress
{
    /// <summary>Returns the album, the day's quests and each event that has begun, with a name for each run.</summary>
    public static IEnumerable<(string Run, double Share)> Read(
        DependencyContainer project,
        IEnumerable<CampaignFeatureModel> features,
        int day
    )
    {
        var album = project.Get<MetaCollectionsSettings>().Config.Groups.Sum(group => group.CollectionItems.Count);
        yield return ("Album", (double)project.Get<MetaCollectionsManager>().TotalUnlockedItems / album);
        if (InjectionContext.Instance.Container?.TryGet<DailyQuestMetaManager>() is { Quests.Count: > 0, Bar: var bar })
            yield return ($"DailyQuest {day}", ShareOf(bar));
        foreach (
            var feature in features.Where(feature =>
                feature is LiveEventModel { IsStarted: true } or { IsActive: true }
            )
        )
            if (Of(feature) is >= 0 and var share)
                yield return ($"{feature.Campaign.Content} {RunOf(feature)}", Math.Clamp(share, 0, 1));
    }

    static string RunOf(CampaignFeatureModel feature) =>
        feature switch
        {
            LiveEventModel run => $"{run.Campaign.ID} {run.Record.Number}",
            WeeklyQuestModel quests => $"{quests.Record.CurrentWeek}",
            StepsLimitModel steps => $"{steps.GroupID}",
            _ => feature.Campaign.ID,
        };

    static double? Of(CampaignFeatureModel feature) =>
        feature switch
        {
            BalanceBattleModel battle => battle.IsWinning ? 1 : 0,
            BattlepassModel pass => (double)pass.GetFullScore() / pass.GetChestStartScore(),
            BingoModel bingo => (double)bingo.ActualLineState.Progress / bingo.GetPreset().BoardSize,
            CascadesModel cascades => (double)cascades.GetPlayerPoints() / cascades.Ladder.Total,
            CoinStreakModel streak => (double)streak.Record.WinStreak / streak.Cap,
            DailyBonusModel bonus => (double)bonus.Record.Total.Progress / bonus.Config.Settings.TotalDays,
            DiggerModel digger => digger.Record.LoopIndex > 0
                ? 1
                : (double)digger.Record.StageIndex / digger.Config.Balance.MainStages.Count,
            FlasksModel flasks => flasks.Record.LoopIndex > 0 ? 1 : (double)flasks.SolvedStages / flasks.Stages.Count,
            LavaQuestModel lava => (
                lava.LastViewedState.Stage + (double)lava.CurrentState.PlayerScore / lava.PlayedStage.MaxLevels
            ) / lava.Stages.Count,
            LeaguesModel leagues => (double)leagues.MaximumLeague / leagues.Balance.Leagues.Count,
            PictureGalleryModel gallery => gallery.Data.Pages.Average(page =>
                (double)page.LevelsCompleted / page.Levels.Count
            ),
            SprintsModel sprint => (double)sprint.GetScore(sprint.Leaderboard?.Player ?? "") / sprint.Balance.MaxScore,
            StepsLimitModel steps => (double)steps.CurrentGroupLevelIndex / steps.LevelsPerDay,
            WeeklyQuestModel quests => ShareOf(quests.WeeklyProgressModel),
            WinstreakModel streak => (double)Math.Max(streak.Record.MaxCheckpoint, streak.Record.CurrentCheckpoint)
                / streak.Checkpoints.Count,
            _ => null,
        };

    static double ShareOf(QuestProgressModel bar) =>
        bar.Completed ? 1 : Math.Min(1, (double)bar.GetPoints() / bar.PointsCap);
}
