using Game.Identity;
using Game.Services.Kestrane;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Game.Competitions.Leaderboards;

/// <summary>
/// The client of the leaderboard service. It sends one request per tournament at a time; a second caller receives the
/// reply of the request in flight. Failures are logged and give <c>null</c>.
/// </summary>
[Setup(Grant = [SetupID.Leaderboard], Dependency = [SetupID.Profile, SetupID.GDPR])]
public sealed class LeaderboardServer(
    IProfileManager profiles,
    PlayerManager player,
    ServerConfig servers,
    KestraneManager kestrane,
    Transport transport,
    Loop loop
) : ISetupable
{
    const float MaxPreloadSeconds = 3;
    const int CacheSeconds = 60;

    readonly Dictionary<string, (long Timestamp, Leaderboard Leaderboard)> _cache = [];
    readonly Dictionary<string, Task<Leaderboard?>> _queue = [];

    [Inject]
    readonly IAxonTracker _axon = null!;

    enum Method
    {
        Insert,
        Select,
        Update,
    }

    /// <summary>Whether the service runs inside the game, so that all rivals are bots.</summary>
    public bool IsBuiltIn => servers.IsBuiltIn(Server.Leaderboard);

    public bool IsReachable => servers.Has(Server.Leaderboard) && transport.IsNetworkReachable;
    public string Environment => kestrane.Environment;
    public string Timewarp => kestrane.Timewarp;

    LeaderboardProfile Profile => profiles.Get<LeaderboardProfile>();

    /// <summary>Preloads the joined leaderboards, and waits briefly for those of running tournaments.</summary>
    public async Task<bool> Setup()
    {
        Profile.Cleanup();
        if (!IsReachable)
            return true;

        var running = new List<Task>();
        foreach (var info in Profile.Leaderboards.ToArray())
        {
            var preload = Preload(info);
            preload.Forget();
            if (info.Timestamp >= TimeMachine.NowUnixSeconds())
                running.Add(preload);
        }
        if (running.Count > 0)
            await Task.WhenAny(Task.WhenAll(running), loop.DelayUnscaled(MaxPreloadSeconds));
        return true;
    }

    public async Task<Leaderboard?> Insert(ILeaderboardOwner owner)
    {
        var leaderboard = await RequestFor(owner, Method.Insert, "/leaderboard/insert", []);
        if (leaderboard != null)
            _axon.GroupJoined(leaderboard.ID, owner.Campaign);
        return leaderboard;
    }

    public async Task<Leaderboard?> Select(ILeaderboardOwner owner, string leaderboardID) =>
        _cache.Remove(owner.Campaign, out var cached) && cached.Timestamp + CacheSeconds > TimeMachine.NowUnixSeconds()
            ? cached.Leaderboard
            : await RequestFor(owner, Method.Select, PathOf("select", leaderboardID), []);

    public Task<Leaderboard?> Update(
        ILeaderboardOwner owner,
        string leaderboardID,
        IEnumerable<KeyValuePair<string, BoardData>> boards
    ) =>
        RequestFor(
            owner,
            Method.Update,
            PathOf("update", leaderboardID),
            new(boards.Select(board => new JProperty(board.Key, board.Value.ActualScore)))
        );

    /// <summary>Removes the player from one leaderboard or, without an ID, from all.</summary>
    public async Task Remove(ILeaderboardOwner owner, string? leaderboardID)
    {
        var response = await Post(
            string.IsNullOrWhiteSpace(leaderboardID) ? "/leaderboard/remove" : PathOf("remove", leaderboardID),
            new() { ["userId"] = owner.PlayerID, ["environment"] = Environment }
        );
        if (response?.Result == RequestResult.Success)
            Log.Info($"[Leaderboard] Remove leaderboard user: SUCCESS\n{response.Text}");
        else
            Log.Warning($"[Leaderboard] Remove leaderboard user: FAILURE - ERROR\n{response?.Error}\n{response?.Text}");
    }

    /// <summary>Fetches the world and country tops into <paramref name="leaderboard"/>.</summary>
    public async Task RequestGlobalTop(ILeaderboardOwner owner, Leaderboard leaderboard, int globalTopScore)
    {
        var body = UserBody(owner.PlayerID);
        body["levelsCompleted"] = globalTopScore;
        var top = await Share($"{owner.Campaign}_global_top", () =>
            Read($"{Method.Select} global top", owner.Campaign, Post("/top", body), LeaderboardReplies.ParseGlobalTop)
        );
        if (top == null)
            return;
        leaderboard.AdditionalTopData = top.AdditionalTopData;
        leaderboard.AdditionalTopUsers = top.AdditionalTopUsers;
    }

    // The ID comes from the service or the saved game, and must not change the path.
    static string PathOf(string action, string? leaderboardID) =>
        $"/leaderboard/{action}/{Uri.EscapeDataString(leaderboardID ?? "")}";

    static async Task<Leaderboard?> Read(
        string what,
        string tournament,
        Task<Response?> post,
        Func<string, Leaderboard?> parse
    )
    {
        if (await post is not { } response)
            return null;

        var text = response.Text;
        if (response.Result != RequestResult.Success)
            Log.Warning($"[Leaderboard] {what} FAILURE - ERROR: {tournament}\n{response.Error}\n{text}");
        else if (text.Length == 0)
            Log.Warning($"[Leaderboard] {what} FAILURE - EMPTY - {tournament}");
        else if (parse(text) is { } leaderboard)
        {
            // The built-in service's replies would fill the log with nothing that helps to find a fault.
            var reply = response.Uri.Scheme == Responder.SCHEME ? "" : $"\n{text}";
            Log.Info($"[Leaderboard] {what} {tournament}: SUCCESS{reply}");
            return leaderboard;
        }
        else
            Log.Warning($"[Leaderboard] {what} FAILURE - PARSE ERROR: {tournament}\n{text}");
        return null;
    }

    async Task Preload(LeaderboardInfo info)
    {
        var path = PathOf("select", info.LeaderboardID);
        if (await Request(Method.Select, info.PlayerID, info.TournamentID, path, []) is { } leaderboard)
            _cache[info.TournamentID] = (TimeMachine.NowUnixSeconds(), leaderboard);
    }

    async Task<Leaderboard?> RequestFor(ILeaderboardOwner owner, Method method, string path, JObject scores)
    {
        var leaderboard = await Request(method, owner.PlayerID, owner.Campaign, path, scores);
        if (leaderboard != null)
            Profile.Persist(
                new(owner.PlayerID, owner.Campaign, leaderboard.ID, TimeMachine.NowUnixSeconds() + owner.Countdown)
            );
        return leaderboard;
    }

    Task<Leaderboard?> Request(Method method, string playerID, string tournament, string path, JObject scores) =>
        Share(tournament, () =>
            Read(
                $"{method} leaderboard",
                tournament,
                Post(path, RequestBody(playerID, tournament, scores)),
                LeaderboardReplies.Parse
            )
        );

    async Task<Leaderboard?> Share(string key, Func<Task<Leaderboard?>> send)
    {
        if (_queue.TryGetValue(key, out var inFlight))
            return await inFlight;

        var completion = new TaskCompletionSource<Leaderboard?>();
        _queue[key] = completion.Task;
        Leaderboard? result = null;
        try
        {
            result = await send();
            return result;
        }
        finally
        {
            _queue.Remove(key);
            completion.SetResult(result);
        }
    }

    async Task<Response?> Post(string path, JObject body) =>
        servers.Get(Server.Leaderboard) is { } address
            ? await new Request(address.TrimEnd('/') + path)
                .Method("POST")
                .ContentType("application/json")
                .Data(body.ToString(Formatting.None))
                .Execute(queue: true)
            : null;

    JObject RequestBody(string playerID, string tournament, JObject scores)
    {
        var matchmaking = new JObject();
        foreach (var (name, value) in profiles.Parameters)
            matchmaking[name] = value == null ? null : JToken.FromObject(value);
        return new()
        {
            ["environment"] = Environment,
            ["tournament"] = tournament,
            ["user"] = UserBody(playerID),
            ["data"] = scores,
            ["matchmaking"] = matchmaking,
            ["timelapse"] = TimeMachine.Timelapse,
            ["timestamp"] = TimeMachine.NowUnixSeconds(),
            ["useClientTimeAsServer"] = Timewarp.ToLowerInvariant(),
        };
    }

    JObject UserBody(string playerID)
    {
        var user = new JObject { ["id"] = playerID, ["nickname"] = player.Nickname };
        if (player.Avatar?.AssetGUID is { } avatar)
            user["avatar"] = avatar;
        if (player.Frame?.AssetGUID is { } frame)
            user["frame"] = frame;
        return user;
    }
}
