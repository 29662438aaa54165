using Game.Identity;

namespace Game.Competitions.Leaderboards;

public class LeaderboardUser(string? nickname, string? avatar, string? frame, int place, int score) : LeaderboardItem
{
    public LeaderboardUser(User user, int place, int score)
        : this(user.Nickname, user.Avatar, user.Frame, place, score) { }

    public LeaderboardUser(PlayerManager player, int place, int score)
        : this(new User().Become(player), place, score) => IsPlayer = true;

    public LeaderboardUser(LeaderboardUser user)
        : this(null, null, null, 0, 0) => Update(user);

    public string? Nickname { get; private set; } = nickname;
    public ItemReference Avatar { get; private set; } = new(avatar);
    public ItemReference Frame { get; private set; } = new(frame);
    public int Place { get; set; } = place;
    public int Score { get; set; } = score;
    public Reward? Reward { get; set; }
    public bool IsPlayer { get; set; }
    public override float Order => Place;

    /// <summary>Returns the users of a board with their rewards. An entry without a user only uses up its place.</summary>
    public static IEnumerable<(string ID, LeaderboardUser User)> Of(ILeaderboardOwner owner, string board)
    {
        if (owner.Leaderboard is not { } leaderboard || leaderboard.GetBoard(board) is not { } scores)
            yield break;
        var place = 0;
        foreach (var (id, score) in scores)
        {
            place++;
            if (leaderboard.GetUser(id) is { } user)
                yield return (
                    id,
                    new(user, place, score)
                    {
                        Reward = owner.GetReward(board, place)?.Reward,
                        IsPlayer = id == leaderboard.Player,
                    }
                );
        }
    }

    public void Update(LeaderboardUser user)
    {
        Nickname = user.Nickname;
        Avatar = user.Avatar;
        Frame = user.Frame;
        Place = user.Place;
        Score = user.Score;
        Reward = user.Reward;
        IsPlayer = user.IsPlayer;
    }

    public override string ToString() => $"[{nameof(LeaderboardUser)}] {Place}: {Nickname} - {Score}";
}
