using Game.Competitions.Leaderboards;

namespace Game.Competitions.Leagues;

/// <summary>A top board. It animates the best-placed user who has risen since the player last looked.</summary>
sealed class LeaderboardGlobalTopView : LeaderboardView
{
    readonly LeaderboardOverlay _topGainerRow;

    public LeaderboardGlobalTopView(LeaderboardLook look)
        : base(look) => _topGainerRow = List.AddOverlay(new(look));

    /// <summary>The places at the player's last look, by user ID.</summary>
    public IReadOnlyDictionary<string, int>? LastSeenPositions { get; set; }

    protected override IEnumerable<LeaderboardItem> GenerateItems()
    {
        _topGainerRow.Pin(null);
        var users = LeaderboardUser.Of(Owner, Board).ToList();
        var (gainer, oldPlace) = FindTopGainer(users);
        foreach (var (_, user) in users)
        {
            if (user == gainer)
            {
                var shift = user.Place < oldPlace ? 0.5f : -0.5f;
                yield return new LeaderboardMock(user, shift, true)
                {
                    Place = oldPlace,
                    Reward = Owner.GetReward(Board, oldPlace)?.Reward,
                };
                yield return new LeaderboardMock(user, shift, false);
            }
            else
                yield return user.IsPlayer ? new LeaderboardMock(CreatePlayer(user.Place, user.Score), 0, true) : user;
        }
    }

    protected override async Task AnimateChangePosition(CancellationToken ct)
    {
        var resting = Mocks.FirstOrDefault(mock => mock.Shift == 0);
        RefreshPlayerView(MoveSeconds);
        if (Mocks.FirstOrDefault(mock => !mock.Visible) is { } end)
        {
            var start = Mocks.First(mock => mock.Visible && mock.Shift != 0);
            var row = end.IsPlayer ? PlayerRow : _topGainerRow;
            row.View.Initialize(new LeaderboardUser(start));
            row.View.Refresh(end.Place, end.Score, Owner.GetReward(Board, end.Place), MoveSeconds);
            await AnimatePlayerChange(row, start, end, ct);
            _topGainerRow.Pin(null);
            end.ShowsContent = true;
            resting = end.IsPlayer ? end : resting;
        }
        PlayerMock = resting;
        PlayerRow.Pin(resting);
    }

    /// <summary>A user who was not among the remembered places counts as coming from just below them.</summary>
    (LeaderboardUser? User, int OldPlace) FindTopGainer(List<(string ID, LeaderboardUser User)> users)
    {
        if (LastSeenPositions is { Count: > 0 } seen)
            foreach (var (id, user) in users)
                if (seen.GetValueOrDefault(id, seen.Count + 1) is var last && last > user.Place)
                    return (user, last);
        return ActualPlace != VisualPlace ? (users.Find(entry => entry.User.IsPlayer).User, VisualPlace) : default;
    }
}
