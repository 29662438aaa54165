namespace Core.Data;

/// <summary>
/// Holds the player's profile and brings every change to the disk: at the end of its frame, without keeping the frame waiting, and
/// before the game ends. The copies of the records that matter most are written first.
/// </summary>
public sealed class ProfileManager(Loop loop, ProfileBackupManager backups) : IProfileManager, ILateTick, IDisposable
{
    readonly DocumentWriter _writer = new();
    Profile? _profile;
    long _stamp;

    public Profile Profile => _profile ?? throw new InvalidOperationException("The player's profile is not loaded yet");
    public string UserID => Profile.UserID;
    public string? SocialUserID
    {
        get => Profile.SocialUserID;
        set => Profile.SocialUserID = value;
    }
    public string UserSeed => Profile.UserSeed;
    public long SaveID => Profile.SaveID;
    public Version InstallVersion => Profile.InstallVersion;
    public Version CurrentVersion => Profile.CurrentVersion;
    public long Timestamp => Profile.Timestamp;
    public long Timespend => Profile.Timespend;
    public long Timelapse
    {
        get => Profile.Timelapse;
        set => Profile.Timelapse = value;
    }
    public bool IsInitial => Profile.Initial;
    public bool IsActive { get; private set; }
    public bool IsVaultrinWasOpened => Profile.VaultrinOpened;
    public IEnumerable<(string Name, object? Value)> Parameters => Profile.Parameters;
    public string DebugJson => Json.Indent(Json.Serialize(Profile));

    public T Get<T>()
        where T : ProfileRecord, new() => Profile.Get<T>();

    public void SetOpenedVaultrin() => Profile.VaultrinOpened = true;

    public bool LockCheats() => Deactivate();

    /// <summary>Takes over a profile, at the start or in place of another one.</summary>
    public void Initialize(Profile profile)
    {
        _writer.Forget();
        _profile = profile;
        IsActive = true;
        Log.Info($"[Profile] Initialize: {profile.UserID}");
    }

    public bool Save()
    {
        CountTime();
        return Persist();
    }

    public void LateTick(float dt)
    {
        if (_profile == null || !_writer.IsReady)
            return;
        if (!ProfileRecord.Dirty && !_writer.HasFailed)
            return;
        CountTime();
        Write();
    }

    public bool Deactivate()
    {
        var wasActive = IsActive;
        IsActive = false;
        _writer.Wait();
        return wasActive;
    }

    /// <summary>The player wants to be forgotten: everything goes but the crash reports.</summary>
    public void Cleanup()
    {
        if (!Deactivate())
            Log.Warning("[ProfileManager] Awaiting to cleanup profile...");
        var reports = Path.Combine(Persistence.PATH, "Sentry");
        Persistence.DeleteDirectoryContent("", path => path != reports);
    }

    /// <summary>A game that ends in another way than by quitting keeps its last changes too.</summary>
    public void Dispose()
    {
        var isSaved = _writer.Wait();
        if (_profile != null && (ProfileRecord.Dirty || !isSaved))
            Save();
    }

    [EventHandler(ApplicationEventSignal.QUIT)]
    void OnQuit()
    {
        if (_profile != null)
            Persist();
    }

    void CountTime()
    {
        var now = (long)loop.Frame.Time;
        Profile.Spend(now - _stamp);
        _stamp = now;
    }

    /// <summary>Writes everything, whatever the marks say, and waits for it.</summary>
    bool Persist()
    {
        Profile.Records.Distrust();
        Write();
        return _writer.Wait();
    }

    /// <summary>Takes the profile as it is now; the marks go down for what changes from here on.</summary>
    void Write()
    {
        if (IsActive)
        {
            List<Document> documents = [.. backups.Documents(Profile)];
            documents.Add(new(Profile.FILE_NAME, Constants.Debug ? [DebugJson] : Profile.ToPieces()));
            _writer.Start(documents);
        }
        ProfileRecord.Reset();
    }
}
