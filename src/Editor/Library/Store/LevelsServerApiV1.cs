using Kernel.Configs;

namespace Editor.Library;

/// <summary>The client of the level-design server. It checks the designer's role before it sends a request.</summary>
sealed class LevelsServerApiV1(ILevelsServerProvider provider, Loop loop) : ILevelsServerApiV1
{
    public const string QA_ROLE = "QA",
        LD_ROLE = "LD",
        AD_ROLE = "Admin";

    /// <summary>The longest wait for an operation, with all its attempts.</summary>
    const int TimeoutSeconds = 30;

    const string Tag = "[LevelsServerApiV1]";

    string _url = provider.LevelsUrl;
    bool _isDownloadMode;

    public UserData? CurrentUser { get; private set; }
    public bool HasVersions => true;

    bool CanPublish => _isDownloadMode || CurrentUser?.Role == AD_ROLE;
    bool CanWrite => CanPublish || CurrentUser?.Role == LD_ROLE;
    bool CanRead => CanWrite || CurrentUser?.Role == QA_ROLE;

    /// <summary>Switches to another address, at which no role is needed.</summary>
    public void ActivateDownloadLevelsMode(string url)
    {
        _url = url;
        _isDownloadMode = true;
    }

    public async Task<bool> SignIn()
    {
        if (CurrentUser != null)
            return true;
        CurrentUser = (await Send<UserData>("SignIn", isAllowed: true, "GET", "/user")).Data;
        if (CurrentUser != null)
            Log.Info($"{Tag} {CurrentUser.Email} | {CurrentUser.Role}");
        return CurrentUser != null;
    }

    public Task<ResponsePackage<ToolkitData>> LoadDatabase() => Send<ToolkitData>("Load Metadata", CanRead, "GET", "");

    public async Task<ResponsePackage<LevelServerData>> LoadLevel(RequestLevelPackage request)
    {
        var response = await Send<LevelServerData>(
            $"LoadLevel {NameOf(request)}",
            CanRead,
            "GET",
            $"/level?{QueryOf(request)}"
        );
        return response.Data is { } level ? new(level with { GroupID = request.GroupID }) : response;
    }

    public Task<ResponsePackage> CreateLevel(RequestLevelPackage request) => SendLevel("create", CanWrite, request);

    public Task<ResponsePackage> SaveLevel(RequestLevelPackage request) => SendLevel("save", CanWrite, request);

    public Task<ResponsePackage> PublishLevel(RequestLevelPackage request) => SendLevel("publish", CanPublish, request);

    public Task<ResponsePackage> UpgradeLevel(RequestLevelPackage request) => SendLevel("upgrade", CanWrite, request);

    public Task<ResponsePackage> DeleteLevel(RequestLevelPackage request) => SendLevel("delete", CanWrite, request);

    public Task<ResponsePackage<ToolkitData>> RenameLevel(RequestRenameLevel request) =>
        Change(
            $"Rename Level {request.GroupID}|{request.SourceLevelID} to {request.TargetLevelID}",
            $"/level/rename?{Query(("group", request.GroupID), ("level", request.SourceLevelID), ("target_level", request.TargetLevelID))}"
        );

    public Task<ResponsePackage<ToolkitData>> MoveLevel(RequestMoveLevelPackage request) =>
        Transfer("Move", "move", request);

    public Task<ResponsePackage<ToolkitData>> CopyLevel(RequestMoveLevelPackage request) =>
        Transfer("Copy", "copy", request);

    public Task<ResponsePackage<ToolkitData>> CreateGroup(string groupId) => ChangeGroup("create", groupId);

    public Task<ResponsePackage<ToolkitData>> RenameGroup(string groupId, string newGroupId) =>
        ChangeGroup("rename", groupId, newGroupId == "" ? "" : $"&{Query(("new_group", newGroupId))}");

    public Task<ResponsePackage<ToolkitData>> DeleteGroup(string groupId) => ChangeGroup("delete", groupId);

    async Task<ResponsePackage> SendLevel(string command, bool isAllowed, RequestLevelPackage request) =>
        await Send<string>(
            $"{command} Level {NameOf(request)}",
            isAllowed,
            "POST",
            $"/level/{command}?{QueryOf(request)}",
            request.Data
        );

    Task<ResponsePackage<ToolkitData>> Transfer(string verb, string command, RequestMoveLevelPackage request) =>
        Change(
            $"{verb} Level {request.SourceGroupId}|{request.LevelID} to {request.TargetGroupID}",
            $"/level/{command}?{Query(("group", request.SourceGroupId), ("target_group", request.TargetGroupID), ("level", request.LevelID))}"
        );

    Task<ResponsePackage<ToolkitData>> ChangeGroup(string command, string groupId, string more = "") =>
        Change($"{command} Group {groupId}", $"/group/{command}?{Query(("group", groupId))}{more}");

    Task<ResponsePackage<ToolkitData>> Change(string operation, string path) =>
        Send<ToolkitData>(operation, CanWrite, "POST", path);

    /// <typeparam name="T">The reply's record, or <see cref="string"/> for a reply that is not read.</typeparam>
    async Task<ResponsePackage<T>> Send<T>(
        string operation,
        bool isAllowed,
        string method,
        string path,
        object? body = null
    )
        where T : class
    {
        Log.Info($"{Tag} {operation}");
        if (!isAllowed)
        {
            Log.Info($"{Tag} {operation} - Failure: No Access");
            return new(null, ErrorData.Create("BAD_ACCESS", "No Access"));
        }
        var package =
            Uri.TryCreate(_url + path, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
                ? await Exchange<T>(address, method, body)
                : new(null, ErrorData.Create("BAD_ADDRESS", $"\"{_url}\" is not the address of a server"));
        if (package.Success)
            Log.Info($"{Tag} {operation} - Success");
        else
            Log.Error($"{Tag} {operation} - Failure: {package.Status} {package.Error}");
        return package;
    }

    async Task<ResponsePackage<T>> Exchange<T>(Uri address, string method, object? body)
        where T : class
    {
        var request = new Request(address).Method(method);
        if (method == "POST")
            request.ContentType("application/json").Data(LevelServerData.TextOf(body));
        using var end = new CancellationTokenSource();
        var reply = request.Execute(ct: end.Token);
        await Task.WhenAny(reply, loop.Delay(TimeoutSeconds, end.Token));
        var isAnswered = reply.IsCompleted;
        end.Cancel();
        return isAnswered
            ? Read<T>(await reply)
            : new(null, ErrorData.Create("TIMEOUT", $"The server did not answer within {TimeoutSeconds} seconds"));
    }

    static ResponsePackage<T> Read<T>(Response response)
        where T : class
    {
        var text = response.Text;
        try
        {
            if (response.Result != RequestResult.Success)
                return new(
                    null,
                    LevelServerData.Parse<ErrorData>(text) is { Error.Length: > 0 } error
                        ? error
                        : ErrorData.Create($"{response.Code}", response.Error)
                );

            // A proxy's or a login's page comes with a success code, although nothing was stored.
            if (text.AsSpan().TrimStart() is ['<', ..])
                throw new InvalidDataException("It is a web page.");
            return new(text as T ?? LevelServerData.Parse<T>(text) ?? throw new InvalidDataException("It is empty."));
        }
        catch (InvalidDataException ex)
        {
            var reason = response.Result == RequestResult.Success ? ex.Message : response.Error;
            return new(null, ErrorData.Create($"{response.Code}", $"The server's reply cannot be read. {reason}"));
        }
    }

    static string NameOf(RequestLevelPackage request) => $"{request.GroupID}:{request.LevelID}/{request.Version}";

    static string QueryOf(RequestLevelPackage request) =>
        Query(("group", request.GroupID), ("level", request.LevelID), ("version", $"{request.Version}"));

    static string Query(params IEnumerable<(string Key, string Value)> values) =>
        string.Join('&', values.Select(static pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"));
}
