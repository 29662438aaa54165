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
        CurrentUser = (await Send<UserData>(new("SignIn"), isAllowed: true, "GET", "/user")).Data;
        if (CurrentUser != null)
            Log.Info($"{Tag} {CurrentUser.Email} | {CurrentUser.Role}");
        return CurrentUser != null;
    }

    public Task<ResponsePackage<ToolkitData>> LoadDatabase() =>
        Send<ToolkitData>(
            new("Load Metadata")
            {
                Refusal = null,
                Separator = ": ",
                LogsReply = false,
                LogsErrorReply = false,
            },
            CanRead,
            "GET",
            ""
        );

    public async Task<ResponsePackage<LevelServerData>> LoadLevel(RequestLevelPackage request)
    {
        var response = await Send<LevelServerData>(
            new($"LoadLevel {NameOf(request)}")
            {
                Refusal = " No Access",
                Separator = ": ",
                LogsReply = false,
            },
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
            new($"Rename Level {request.GroupID}|{request.SourceLevelID} to {request.TargetLevelID}")
            {
                Subject = "Level Rename",
                Separator = ": ",
            },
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
            new($"{command} Level {NameOf(request)}") { Separator = ": " },
            isAllowed,
            "POST",
            $"/level/{command}?{QueryOf(request)}",
            request.Data
        );

    Task<ResponsePackage<ToolkitData>> Transfer(string verb, string command, RequestMoveLevelPackage request) =>
        Change(
            new($"{verb} Level {request.SourceGroupId}|{request.LevelID} to {request.TargetGroupID}")
            {
                Refusal = " - Failure, No Access",
                IsRefusalError = command == "move",
            },
            $"/level/{command}?{Query(("group", request.SourceGroupId), ("target_group", request.TargetGroupID), ("level", request.LevelID))}"
        );

    Task<ResponsePackage<ToolkitData>> ChangeGroup(string command, string groupId, string more = "") =>
        Change(new($"{command} Group {groupId}"), $"/group/{command}?{Query(("group", groupId))}{more}");

    Task<ResponsePackage<ToolkitData>> Change(OperationLog operation, string path) =>
        Send<ToolkitData>(operation, CanWrite, "POST", path);

    /// <typeparam name="T">The reply's record, or <see cref="string"/> for a reply that is not read.</typeparam>
    async Task<ResponsePackage<T>> Send<T>(
        OperationLog operation,
        bool isAllowed,
        string method,
        string path,
        object? body = null
    )
        where T : class
    {
        operation.Started();
        if (!isAllowed)
        {
            operation.Refused();
            return new(null, ErrorData.Create("BAD_ACCESS", "No Access"));
        }
        if (!Uri.TryCreate(_url + path, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
            return Fail("BAD_ADDRESS", $"\"{_url}\" is not the address of a server");
        if (await Exchange(address, method, body) is not { } response)
            return Fail("TIMEOUT", $"The server did not answer within {TimeoutSeconds} seconds");

        var package = Read<T>(response);
        if (package.Success)
            operation.Succeeded(response.Text);
        else
            operation.Failed(response.Result == RequestResult.Success ? package.Error : response.Error, response.Text);
        return package;

        ResponsePackage<T> Fail(string status, string error)
        {
            operation.Failed(error, "");
            return new(null, ErrorData.Create(status, error));
        }
    }

    /// <summary>Returns the server's response, or <c>null</c> if it has not come in time.</summary>
    async Task<Response?> Exchange(Uri address, string method, object? body)
    {
        var request = new Request(address).Method(method);
        if (method == "POST")
            request.ContentType("application/json").Data(LevelServerData.TextOf(body));
        using var end = new CancellationTokenSource();
        var reply = request.Execute(ct: end.Token);
        await Task.WhenAny(reply, loop.Delay(TimeoutSeconds, end.Token));
        var isAnswered = reply.IsCompleted;
        end.Cancel();
        return isAnswered ? await reply : null;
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
            var data = text as T ?? LevelServerData.Parse<T>(text) ?? throw new InvalidDataException("It is empty.");
            if (data is ToolkitData { HasNullEntry: true })
                throw new InvalidDataException("A list has a null entry.");
            return new(data);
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

    /// <summary>The log lines of one operation.</summary>
    sealed record OperationLog(string Name)
    {
        /// <summary>What the lines of the result start with.</summary>
        public string Subject { get; init; } = Name;

        /// <summary>What follows the name when the role does not suffice, or <c>null</c> for no line.</summary>
        public string? Refusal { get; init; } = " - Failure: No Access";
        public bool IsRefusalError { get; init; }

        /// <summary>What precedes the reason of a failure.</summary>
        public string Separator { get; init; } = "\n";
        public bool LogsReply { get; init; } = true;
        public bool LogsErrorReply { get; init; } = true;

        public void Started() => Log.Info($"{Tag} {Name}");

        public void Refused()
        {
            if (IsRefusalError)
                Log.Error($"{Tag} {Name}{Refusal}");
            else if (Refusal != null)
                Log.Info($"{Tag} {Name}{Refusal}");
        }

        public void Succeeded(string reply) => Log.Info($"{Tag} {Subject} - Success{(LogsReply ? $"\n{reply}" : "")}");

        public void Failed(string error, string reply) =>
            Log.Error($"{Tag} {Subject} - Failure{Separator}{(LogsErrorReply && reply != "" ? reply : error)}");
    }
}
