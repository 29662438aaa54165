using System.Text;
using Game.Identity;

namespace Game.Competitions.Leaderboards;

/// <summary>
/// Fills boards to their size with bots. A bot is made once and saved; its score follows a curve from 0, when it was
/// made, to its target at the end of the event.
/// </summary>
public class LeaderboardMachine(
    PlayerManager player,
    AvatarConfig avatars,
    FrameConfig frames,
    BehaviourConfig defaults,
    Random random
) : ILeaderboardMachine
{
    public virtual Leaderboard Process(Leaderboard leaderboard, ILeaderboardOwner owner, LeaderboardRecord record)
    {
        HashSet<string> takenNames = [.. record.Bots.Select(bot => bot.Nickname).OfType<string>()];
        foreach (var name in owner.Boards)
        {
            if (owner.GetConfig(name) is not { BotsSettings: not null } config)
                continue;
            if (!leaderboard.Data.TryGetValue(name, out var board))
            {
                board = [];
                if (config.AddPlayer)
                    board.Add(owner.PlayerID, record.GetActualScore(config.ID));
                leaderboard.Data[name] = board;
            }

            Cast? cast = null;
            var needed = config.Size - board.Count;
            for (var i = 0; i < needed && config.GetBot(i) is { } group; i++)
            {
                var id = $"bot_{config.ID}_{i + 1}";
                if (record.GetBot(id) is not { } bot)
                {
                    cast ??= new(player.GetNicknames().Shuffle(random), GetAvatars(owner, config, name));
                    bot = new(id, group.Type)
                    {
                        Nickname = GetUniqueBotNickname(cast, takenNames),
                        Avatar = cast.Avatars.Count > 0 ? cast.Avatars[i % cast.Avatars.Count].AssetGUID : null,
                        Frame = GetRandomFrame(),
                        Target = DrawTarget(group, owner),
                        Behaviour = DrawBehaviour(config),
                        Countdown = GetPlayingTime(owner),
                    };
                    record.AddBot(bot);
                }
                leaderboard.Users.Add(
                    id,
                    new()
                    {
                        Nickname = bot.Nickname,
                        Avatar = bot.Avatar,
                        Frame = bot.Frame,
                    }
                );
                board.Add(id, GetScore(bot, group.Step, config, owner.Countdown));
            }
        }
        return leaderboard;
    }

    public string? GetRandomFrame() =>
        frames.Items.Where(frame => frame.AssetName?.Contains("Vip") == false).Random(random)?.AssetGUID;

    public Curve? GetDefaultBehaviour(BotRecord bot) => defaults.GetBehaviour(bot.Behaviour);

    /// <summary>Draws a final score, scaled by the share of the event that is left.</summary>
    protected virtual int DrawTarget(LeaderboardBotConfig group, ILeaderboardOwner owner)
    {
        if (group.Step <= 0)
            return 0;
        var target = group.Target.Random(group.Step);
        if (owner.Duration > 0)
            target = (int)MathF.Ceiling((float)target * Math.Max(0, owner.Countdown) / owner.Duration);
        return group.Step * (target / group.Step);
    }

    /// <summary>Returns the seconds over which a new bot plays.</summary>
    protected virtual long GetPlayingTime(ILeaderboardOwner owner) => owner.Countdown;

    protected virtual int GetScore(BotRecord bot, int step, ILeaderboardConfig config, long countdown) =>
        step <= 0 ? 0 : step * (int)MathF.Ceiling(GetProgress(bot, config, countdown) * bot.Target / step);

    /// <summary>Returns how far a bot has come along its curve, from 0 to 1.</summary>
    protected float GetProgress(BotRecord bot, ILeaderboardConfig config, long countdown)
    {
        var curve = (config.Behaviours ?? defaults).GetBehaviour(bot.Behaviour);
        if (curve == null)
        {
            bot.Behaviour = DrawBehaviour(config);
            curve = GetDefaultBehaviour(bot);
        }
        var elapsed = bot.Countdown > 0 ? Math.Clamp((float)(bot.Countdown - countdown) / bot.Countdown, 0, 1) : 1;
        return curve?.At(elapsed) ?? elapsed;
    }

    int DrawBehaviour(ILeaderboardConfig config) => random.Next((config.Behaviours ?? defaults).Behaviours.Count);

    string GetUniqueBotNickname(Cast cast, HashSet<string> taken)
    {
        while (cast.Cursor < cast.Nicknames.Count)
            if (cast.Nicknames[cast.Cursor++] is var name && !string.IsNullOrWhiteSpace(name) && taken.Add(name))
                return name;
        while (true)
            if (player.GenerateNickname($"{random.NextInt64()}") is var name && taken.Add(name))
                return name;
    }

    List<ItemReference> GetAvatars(ILeaderboardOwner owner, ILeaderboardConfig config, string board)
    {
        List<ItemReference> list = [.. avatars.Items];
        if (!config.BotsSettings!.UniqueAvatars)
            return list;

        list.RemoveAll(avatar => avatar == player.Avatar);
        var key = Encoding.UTF8.GetBytes($"{owner.ActivateTimestamp}/{owner.PlayerID}/{board}");
        list.Shuffle(new Random(key.Aggregate(17, (hash, next) => unchecked(hash * 31 + next))));
        if (player.Avatar is { } own)
            list.Add(own);
        return list;
    }

    /// <summary>The names and avatars that the new bots of one board take in turn.</summary>
    sealed record Cast(List<string> Nicknames, List<ItemReference> Avatars)
    {
        public int Cursor { get; set; }
    }
}
