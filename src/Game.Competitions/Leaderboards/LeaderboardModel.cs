using Game.Identity;

namespace Game.Competitions.Leaderboards;

public sealed class LeaderboardFactory(DependencyContainer project)
{
    /// <param name="machine">The source of bots; <see cref="LeaderboardMachine"/> by default.</param>
    public ILeaderboardModel Create(
        ILeaderboardOwner owner,
        LeaderboardRecord record,
        ILeaderboardMachine? machine = null
    ) =>
        new LeaderboardModel(
            owner,
            record,
            machine ?? project.Get<LeaderboardMachine>(),
            project.Get<LeaderboardServer>(),
            project.Get<PlayerManager>(),
            project.Get<Loop>()
        );
}

/// <summary>Builds snapshots from the service, the tops and the bots. The saved score always beats the service's.</summary>
sealed class LeaderboardModel(
    ILeaderboardOwner owner,
    LeaderboardRecord record,
    ILeaderboardMachine machine,
    LeaderboardServer server,
    PlayerManager player,
    Loop loop
) : ILeaderboardModel
{
    const float RetrySeconds = 5;

    readonly CancellationTokenSource _disposal = new();
    Leaderboard? _shown;
    Leaderboard? _newest;

    public Leaderboard? Leaderboard => _shown ?? _newest;
    public bool IsJoined => record.IsJoined;

    public int GetActualPlace(string board) => record.GetActualPlace(board);

    public int GetActualScore(string board) => record.GetActualScore(board);

    public int GetVisualPlace(string board) => record.GetVisualPlace(board);

    public int GetVisualScore(string board) => record.GetVisualScore(board);

    public void AddActualScore(string board, int score) => SetActualScore(board, GetActualScore(board) + score);

    public void SetActualScore(string board, int score)
    {
        record.SetActualScore(board, score);
        foreach (var snapshot in (Leaderboard?[])[_shown, _newest])
        {
            snapshot?.SetPlayerScore(board, score);
            snapshot?.Sort(board);
        }
        record.SetActualPlace(board, Leaderboard?.GetPlayerPlace(board) ?? 0);
    }

    public void FlushBoardScore(string board) => record.FlushBoardScore(board);

    public void FlushLeaderboard() => _shown = _newest;

    public async Task Initialize(CancellationToken ct)
    {
        using (var linked = CancellationTokenSource.CreateLinkedTokenSource(ct, _disposal.Token))
        {
            await WaitForNetwork(linked.Token);
            while (!await TryRefresh(linked.Token))
                await loop.Delay(RetrySeconds, linked.Token);
        }
        Observe(ct).Forget();
    }

    public async Task<bool> Refresh(CancellationToken ct)
    {
        if (IsEnded(ct) || await TakeSnapshot(ct) is not { } leaderboard)
            return false;

        // A reply without an ID must not undo the joining, on which the result depends.
        if (record.ID != leaderboard.ID && !string.IsNullOrEmpty(leaderboard.ID))
            record.Initialize(owner.PlayerID, leaderboard);
        leaderboard.SetPlayer(record.PlayerID ?? owner.PlayerID);
        leaderboard.GetPlayer()?.Become(player);
        foreach (var (board, saved) in record.Take())
            leaderboard.SetPlayerScore(board, saved.ActualScore);
        foreach (var board in leaderboard.Data.Keys.Union(leaderboard.AdditionalTopData.Keys))
            SaveStanding(leaderboard, board);

        _newest = leaderboard;
        owner.OnRefresh();
        return true;
    }

    public Task Cleanup(bool everything) =>
        owner.LeaderboardSettings.Real ? server.Remove(owner, everything ? null : record.ID) : Task.CompletedTask;

    public int GetMinimumPossibleTotalBotsScore(string board) =>
        owner.GetConfig(board)?.BotsSettings?.Bots.Sum(group => group.Target.From) ?? 0;

    public void Dispose() => _disposal.Cancel();

    bool IsEnded(CancellationToken ct) => ct.IsCancellationRequested || _disposal.IsCancellationRequested;

    async Task Observe(CancellationToken ct)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(ct, _disposal.Token);
        while (true)
        {
            await loop.Delay(Math.Max(1, owner.LeaderboardSettings.Refresh), linked.Token);
            await WaitForNetwork(linked.Token);
            await TryRefresh(linked.Token);
        }
    }

    async Task WaitForNetwork(CancellationToken ct)
    {
        while (!Device.IsNetworkReachable)
            await loop.Delay(RetrySeconds, ct);
    }

    async Task<bool> TryRefresh(CancellationToken ct)
    {
        try
        {
            return await Refresh(ct);
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Log.Error($"[Leaderboard] The refresh of {owner.Campaign} failed: {ex.Message}", ex);
            return false;
        }
    }

    async Task<Leaderboard?> TakeSnapshot(CancellationToken ct)
    {
        var settings = owner.LeaderboardSettings;
        var leaderboard = settings.Real ? await Fetch() : null;
        if (settings.Real && leaderboard == null)
            return null;
        if (settings.GlobalTop && leaderboard != null && server.IsReachable && !IsEnded(ct))
            await server.RequestGlobalTop(owner, leaderboard, record.GetActualScore(Leaderboard.GLOBAL_TOP));
        if (IsEnded(ct))
            return null;
        return settings.Bots ? AddBots(leaderboard ?? CreateLocal()) : leaderboard;
    }

    Task<Leaderboard?> Fetch() =>
        !server.IsReachable ? Task.FromResult<Leaderboard?>(null)
        : !record.IsJoined ? server.Insert(owner)
        : Leaderboard != null ? server.Update(owner, record.ID!, record.Take())
        : server.Select(owner, record.ID!);

    Leaderboard CreateLocal() =>
        new()
        {
            ID = record.ID ?? Guid.NewGuid().ToString(),
            Tournament = owner.Campaign,
            Users = { [owner.PlayerID] = new User().Become(player) },
        };

    Leaderboard AddBots(Leaderboard leaderboard)
    {
        try
        {
            return machine.Process(leaderboard, owner, record);
        }
        catch (Exception ex)
        {
            Log.Error($"[Leaderboard] The bots of {owner.Campaign} cannot be added: {ex.Message}", ex);
            return leaderboard;
        }
    }

    void SaveStanding(Leaderboard leaderboard, string board)
    {
        leaderboard.Sort(board);
        if (leaderboard.HasPlayer(board))
        {
            record.SetActualScore(board, leaderboard.GetPlayerScore(board));
            record.SetActualPlace(board, leaderboard.GetPlayerPlace(board));
        }
        else if (board == Leaderboard.GLOBAL && leaderboard.TryGetUserAttributes(out var attributes))
        {
            record.SetActualScore(board, attributes.GlobalScore);
            record.SetActualPlace(board, Math.Min(attributes.GlobalPlace, Leaderboard.GLOBAL_MAX_PLACE));
        }
    }
}
