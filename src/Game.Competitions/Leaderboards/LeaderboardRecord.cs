using Newtonsoft.Json;

namespace Game.Competitions.Leaderboards;

/// <summary>One owner's leaderboard state, kept inside the owner's record.</summary>
[JsonPolymorph]
public class LeaderboardRecord : ProfileRecord
{
    [JsonProperty("Bots", Order = 2)]
    readonly List<BotRecord> _bots = [];

    [JsonProperty("Boards", Order = 4), JsonConverter(typeof(JsonConverterDictionary<BoardData>))]
    readonly Dictionary<string, BoardData> _boards = [];

    Dictionary<string, BotRecord>? _botsById;

    /// <summary>The service's leaderboard ID; <c>null</c> until the player has joined.</summary>
    [JsonProperty("ID", Order = 0)]
    public string? ID
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("PlayerID", Order = 1)]
    public string? PlayerID
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("Data", Order = 3), JsonConverter(typeof(JsonConverterPolymorphic<LeaderboardData>))]
    public LeaderboardData? Data
    {
        get;
        set => Set(ref field, value);
    }

    public IReadOnlyList<BotRecord> Bots => _bots;
    public bool IsJoined => !string.IsNullOrEmpty(ID);

    /// <summary>Joins a leaderboard. Returns the name of its first board that holds the player.</summary>
    public virtual string? Initialize(string playerID, Leaderboard leaderboard)
    {
        ID = leaderboard.ID;
        PlayerID = playerID;
        return leaderboard.Data.FirstOrDefault(board => board.Value.ContainsKey(playerID)).Key;
    }

    /// <summary>Returns the entries of the given boards, or of all boards if none is given.</summary>
    public IEnumerable<KeyValuePair<string, BoardData>> Take(IReadOnlyCollection<string>? boards = null) =>
        boards is { Count: > 0 } ? _boards.Where(entry => boards.Contains(entry.Key)) : _boards;

    public BoardData? GetBoard(string board) => _boards.GetValueOrDefault(board);

    public BoardData EnsureBoard(string board)
    {
        if (GetBoard(board) is { } known)
            return known;
        SetDirty();
        return _boards[board] = new();
    }

    public int GetActualPlace(string board) => GetBoard(board)?.ActualPlace ?? 0;

    public int GetActualScore(string board) => GetBoard(board)?.ActualScore ?? 0;

    public int GetVisualPlace(string board) => GetBoard(board)?.VisualPlace ?? 0;

    public int GetVisualScore(string board) => GetBoard(board)?.VisualScore ?? 0;

    public void SetActualPlace(string board, int value) => EnsureBoard(board).ActualPlace = value;

    public void SetActualScore(string board, int value) => EnsureBoard(board).ActualScore = value;

    public void SetVisualPlace(string board, int value) => EnsureBoard(board).VisualPlace = value;

    public void SetVisualScore(string board, int value) => EnsureBoard(board).VisualScore = value;

    public void FlushBoardScore(string board) => GetBoard(board)?.Flush();

    public BotRecord? GetBot(string id)
    {
        _botsById ??= _bots.DistinctBy(bot => bot.ID).ToDictionary(bot => bot.ID);
        return _botsById.GetValueOrDefault(id);
    }

    /// <summary>Lists each board's bots for the admin panel, highest target first.</summary>
    /// <param name="footer">The line after each board.</param>
    public string DescribeBots(IEnumerable<string> boards, string footer = "\n") =>
        string.Join(
            '\n',
            boards.SelectMany(board =>
                _bots
                    .Where(bot => bot.ID.StartsWith($"bot_{board}", StringComparison.Ordinal))
                    .OrderByDescending(bot => bot.Target)
                    .Select(bot => $"{bot.Type}: {bot.Nickname} = {bot.Target}")
                    .Append(footer)
            )
        );

    public void AddBot(BotRecord bot)
    {
        _bots.Add(bot);
        _botsById?.TryAdd(bot.ID, bot);
        SetDirty();
    }
}

/// <summary>The player's standing on a board: the latest known (actual) and the one last shown (visual).</summary>
public sealed class BoardData : ProfileRecord
{
    [JsonProperty("ActualScore")]
    public int ActualScore
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("ActualPlace")]
    public int ActualPlace
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("VisualScore")]
    public int VisualScore
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("VisualPlace")]
    public int VisualPlace
    {
        get;
        set => Set(ref field, value);
    }

    public void Flush()
    {
        VisualScore = ActualScore;
        VisualPlace = ActualPlace;
    }
}

[JsonPolymorph]
public sealed class BotRecord(string id, BotType type) : ProfileRecord
{
    public BotRecord()
        : this("", default) { }

    [JsonProperty("ID")]
    public string ID { get; private init; } = id;

    [JsonProperty("Type")]
    public BotType Type { get; private init; } = type;

    [JsonProperty("Nickname")]
    public string? Nickname
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Avatar")]
    public string? Avatar
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Frame")]
    public string? Frame
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The final score.</summary>
    [JsonProperty("Target")]
    public int Target
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The index of the bot's curve.</summary>
    [JsonProperty("Behaviour")]
    public int Behaviour
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The seconds that were left in the event when the bot was made.</summary>
    [JsonProperty("Countdown")]
    public long Countdown
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
public class LeaderboardData : ProfileRecord;
