using Game.Competitions.Leaderboards;
using Game.Identity;

namespace Game.Events.DailyLevels;

/// <summary>
/// Gives the bots their times. Each posts a slow first time as soon as it could have played it, and improves in steps
/// to its target by the end of the day.
/// </summary>
sealed class DailyLevelsLeaderboardMachine(
    DailyLevelsModel model,
    PlayerManager player,
    AvatarConfig avatars,
    FrameConfig frames,
    BehaviourConfig behaviours,
    Random random
) : LeaderboardMachine(player, avatars, frames, behaviours, random)
{
    /// <summary>Returns a bot's time in seconds, or 0 if it has none yet.</summary>
    /// <param name="target">The final time, in percent of the level's.</param>
    /// <param name="firstPercent">The first time, in percent of the final one.</param>
    /// <param name="step">The size of an improvement, in percent of the level's time.</param>
    public static int GetTime(int levelTime, int target, int firstPercent, int step, long elapsed, float progress)
    {
        var share = target / 100f;
        var first = share * firstPercent / 100 * levelTime;
        if (first > elapsed)
            return 0;
        var headroom = share * firstPercent - target;
        var improved =
            headroom <= 0 ? 0
            : headroom <= step ? 1
            : Math.Clamp(step * (MathF.Ceiling(headroom * progress / step) - 1) / (headroom - step), 0, 1);
        return (int)MathF.Ceiling(first + (share * levelTime - first) * improved);
    }

    public override Leaderboard Process(Leaderboard leaderboard, ILeaderboardOwner owner, LeaderboardRecord record)
    {
        leaderboard.IsRace = true;
        return base.Process(leaderboard, owner, record);
    }

    protected override int DrawTarget(LeaderboardBotConfig group, ILeaderboardOwner owner) => group.Target.Random(1);

    protected override long GetPlayingTime(ILeaderboardOwner owner) => owner.Duration;

    protected override int GetScore(BotRecord bot, int step, ILeaderboardConfig config, long countdown)
    {
        // The hash must not change between starts, as that of a string does.
        var seed = $"{model.ActivateTimestamp}/{bot.ID}".Aggregate(17, (hash, next) => unchecked(hash * 31 + next));
        var range = model.Config.Balance.LeaderboardSettings.FirstTimePercent;
        var firstPercent = range.From + new Random(seed).Next(Math.Max(1, range.To - range.From + 1));
        return GetTime(
            model.CurrentLevel.Time,
            bot.Target,
            firstPercent,
            step,
            bot.Countdown - countdown,
            GetProgress(bot, config, countdown)
        );
    }
}
