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
