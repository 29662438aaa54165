namespace Editor.Library;

/// <summary>The store of the designers' levels. No operation throws: a failure is a package without success.</summary>
interface ILevelsServerApiV1
{
    /// <summary>The signed-in designer, or <c>null</c>.</summary>
    UserData? CurrentUser { get; }

    /// <summary>Whether levels have versions that can be published.</summary>
    bool HasVersions { get; }

    Task<bool> SignIn();

    Task<ResponsePackage<ToolkitData>> LoadDatabase();

    Task<ResponsePackage<LevelServerData>> LoadLevel(RequestLevelPackage request);

    Task<ResponsePackage> CreateLevel(RequestLevelPackage request);

    Task<ResponsePackage> SaveLevel(RequestLevelPackage request);

    Task<ResponsePackage> PublishLevel(RequestLevelPackage request);

    Task<ResponsePackage> UpgradeLevel(RequestLevelPackage request);

    Task<ResponsePackage> DeleteLevel(RequestLevelPackage request);

    Task<ResponsePackage<ToolkitData>> RenameLevel(RequestRenameLevel request);

    Task<ResponsePackage<ToolkitData>> MoveLevel(RequestMoveLevelPackage request);

    Task<ResponsePackage<ToolkitData>> CopyLevel(RequestMoveLevelPackage request);

    Task<ResponsePackage<ToolkitData>> CreateGroup(string groupId);

    Task<ResponsePackage<ToolkitData>> RenameGroup(string groupId, string newGroupId);

    Task<ResponsePackage<ToolkitData>> DeleteGroup(string groupId);
}

readonly record struct RequestLevelPackage(string GroupID, string LevelID, int Version, LevelServerData? Data = null)
{
    /// <summary>Creates the request that stores a level.</summary>
    public RequestLevelPackage(LevelServerData level)
        : this(level.GroupID, level.LevelID, level.Version, level) { }
}

readonly record struct RequestRenameLevel(string GroupID, string SourceLevelID, string TargetLevelID);

/// <summary>Names a level to move or to copy, and where to.</summary>
readonly record struct RequestMoveLevelPackage(string SourceGroupId, string TargetGroupID, string LevelID);

/// <param name="ErrorData">Why the request failed, or <c>null</c> if it succeeded.</param>
record ResponsePackage(ErrorData? ErrorData)
{
    public bool Success => ErrorData == null;
    public string Status => ErrorData?.Status ?? "";
    public string Error => ErrorData?.Error ?? "";
}

sealed record ResponsePackage<T>(T? Data, ErrorData? ErrorData = null) : ResponsePackage(ErrorData)
    where T : class;
