namespace Core.Data;

/// <summary>
/// Holds the player's profile and saves changes in the background at the end of the frame, and on exit. Backups are
/// written before the profile.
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

    /// <summary>Whether the last save failed. It is retried every few seconds.</summary>
    public bool IsSaveFailing => IsActive && _writer.HasFailed;

    public bool IsVaultrinWasOpened => Profile.VaultrinOpened;
    public IEnumerable<(string Name, object? Value)> Parameters => Profile.Parameters;
    public string DebugJson => Json.Indent(Json.Serialize(Profile));

    public T Get<T>()
        where T : ProfileRecord, new() => Profile.Get<T>();

    public void SetOpenedVaultrin() => Profile.VaultrinOpened = true;

    public bool LockCheats() => Deactivate();

    /// <summary>Makes a profile the current one, at start-up or in place of another.</summary>
    public void Initialize(Profile profile)
    {
        _writer.InvalidateCache();
        _profile = profile;
        IsActive = true;
        Log.Info($"[Profile] Initialize: {profile.UserID}");
    }

    /// <summary>Puts an unrelated profile in place of the current one and saves it.</summary>
    /// <remarks>
    /// The old backups go first and the new ones come last. Otherwise the start after an interruption would fill one
    /// profile up from the backups of the other.
    /// </remarks>
    public void Replace(Profile profile)
    {
        _writer.Wait();
        backups.Delete();
        backups.CreateMissingRecords(profile);
        Initialize(profile);
        _writer.Start([MainDocument()]);
        if (_writer.Wait())
            Save();
    }

    public bool Save()
    {
        CountTime();
        return Persist();
    }

    public void Save(bool force)
    {
        if (force)
            Save();
        else
            Profile.SetDirty();
    }

    /// <summary>Saves after all other services, because the action queue pays rewards in its late tick.</summary>
    int ILateTick.LateTickOrder => int.MaxValue;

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

    /// <summary>Deletes all of the player's data except crash reports.</summary>
    public void Cleanup()
    {
        if (!Deactivate())
            Log.Warning("[ProfileManager] Awaiting to cleanup profile...");
        var reports = Path.Combine(Persistence.PATH, "Sentry");
        Persistence.DeleteDirectoryContent("", path => path != reports);
    }

    /// <summary>Saves pending changes when the game ends without a quit signal.</summary>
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

    /// <summary>Writes all records regardless of dirty flags and waits for the result.</summary>
    bool Persist()
    {
        Profile.Records.InvalidateCache();
        Write();
        return _writer.Wait();
    }

    Document MainDocument() => new(Profile.FILE_NAME, Constants.Debug ? [DebugJson] : Profile.ToPieces());

    /// <summary>Starts writing a snapshot of the profile and clears the dirty flag.</summary>
    void Write()
    {
        if (IsActive)
        {
            List<Document> documents = [.. backups.Documents(Profile)];
            documents.Add(MainDocument());
            _writer.Start(documents);
        }
        ProfileRecord.Reset();
    }
}
