using Game.Identity;

namespace Game.Competitions.Leaderboards;

/// <summary>An entry of a <see cref="LeaderboardListView"/>.</summary>
public class LeaderboardItem : IComparable<LeaderboardItem>
{
    /// <summary>The room that a user's row takes, including the gap below it.</summary>
    public const float RowPitch = 138;

    /// <summary>The position in the list, lower first.</summary>
    public virtual float Order => 0;

    /// <summary>The room that the entry takes in the list.</summary>
    public virtual float Height => RowPitch;

    /// <summary>Whether the list shows a view for the entry, or only keeps its room free.</summary>
    public virtual bool HasView => true;

    public int CompareTo(LeaderboardItem? other) => Order.CompareTo(other?.Order);
}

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

/// <summary>
/// The place of a row that moves. The visible one is where the row starts; the invisible one opens where it ends.
/// </summary>
/// <param name="shift">Sorts the entry before or after the user who has the same place.</param>
public sealed class LeaderboardMock(LeaderboardUser user, float shift, bool visible) : LeaderboardUser(user)
{
    public float Shift => shift;
    public bool Visible { get; } = visible;

    /// <summary>How far the gap is open, from 0 to 1.</summary>
    public float Opening { get; set; } = visible ? 1 : 0;

    /// <summary>Whether the list shows the row itself. It does not while an overlay row stands in for it.</summary>
    public bool ShowsContent { get; set; } = visible;

    /// <summary>Whether the place is shown elsewhere, such as on a podium, so that it takes no room.</summary>
    public bool IsOutside { get; set; }

    public override float Order => Place + shift;
    public override float Height => IsOutside ? 0 : RowPitch * Opening;
    public override bool HasView => ShowsContent && !IsOutside;

    public override string ToString() =>
        $"[{nameof(LeaderboardMock)}] {Place}: {Nickname} - {Score} with {Shift} shift and visible: {Visible}";
}
