namespace Core.Data;

/// <summary>
/// Loads or creates the profile at start-up. A damaged file is kept under another name before anything is written,
/// and is recovered record by record and from the backups.
/// </summary>
[Setup(Grant = [SetupID.Profile])]
public sealed class ProfileLoader : ISetupable
{
    const string File = Profile.FILE_NAME;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly ISettings _settings = null!;

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly ProfileManager _manager = null!;

    [Inject]
    readonly ProfileBackupManager _backups = null!;

    [Inject]
    readonly List<IProfileInitializer> _initializers = [];

    [Inject(Optional = true)]
    readonly IDiagnostics? _diagnostics = null;

    [Inject(Optional = true)]
    readonly IProfileJsonMigration? _jsonMigration = null;

    [Inject(Optional = true)]
    readonly IProfileDataMigration? _dataMigration = null;

    public async Task<bool> Setup()
    {
        var text = await ReadStored();
        if (string.IsNullOrWhiteSpace(text))
        {
            Log.Info("[Profile] try load from backup");
            await Create();
        }
        else
            await Load(text);

        TimeMachine.Timelapse = _manager.Timelapse;
        await _loop.NextFrame();
        _manager.Save();
        _diagnostics?.SetTags(
            new Dictionary<string, string>
            {
                ["game.user_id"] = _manager.UserID,
                ["game.user_seed"] = _manager.UserSeed,
                ["game.install_version"] = _manager.InstallVersion.ToString(),
            }
        );
        _dispatcher.Dispatch(new SignalEvent(ProfileEventSignal.LOADED));
        return true;
    }

    /// <summary>Reads the file. An existing file that cannot be read is retried, since it may be locked.</summary>
    async Task<string?> ReadStored()
    {
        for (var tries = 1; ; tries++)
        {
            var text = await Persistence.LoadAsync(File);
            if (text != null || !Persistence.Exists(File))
                return text;
            if (tries == 3)
                break;
            await _loop.DelayUnscaled(0.5f);
        }
        var aside = Persistence.KeepAside(File)
            ?? throw new IOException($"{File} can neither be read nor kept under another name");
        Log.Error($"[Profile] {File} cannot be read and is kept as {aside}");
        return null;
    }

    async Task Load(string text)
    {
        var profile = await TryRead(text);
        if (profile is { Records.Lost.Count: 0 })
        {
            KeepNewer(profile);
            _manager.Initialize(profile);
            return;
        }

        var aside = Persistence.KeepAside(File)
            ?? throw new IOException($"{File} is damaged and cannot be kept under another name");
        Log.Error($"[Profile] {profile?.UserID ?? UserID} {File} is damaged and kept as {aside}");
        if (profile == null && ProfileRescue.Salvage(text) is { } rest)
            profile = await TryRead(rest);
        if (profile == null)
            await Create();
        else
            await Complete(profile);
    }

    async Task<Profile?> TryRead(string text)
    {
        try
        {
            if (_jsonMigration != null)
                text = await _jsonMigration.Migrate(text);
            await _loop.NextFrame();
            var profile = Json.Deserialize<Profile>(text) ?? throw new InvalidDataException("The document is empty");
            await _loop.NextFrame();
            if (_dataMigration != null)
                profile = await _dataMigration.Migrate(profile);
            await _loop.NextFrame();
            return profile;
        }
        catch (Exception ex) when (ex is not OperationCanceledException)
        {
            Log.Error($"[Profile] {ex.Message}", ex);
            return null;
        }
    }

    string UserID => _settings.GetText(Profile.ID_KEY, Device.UserID);

    Task Create() => Complete(new Profile(UserID) { Initial = true });

    /// <summary>Fills in missing records from the backups, then from the initializers.</summary>
    async Task Complete(Profile profile)
    {
        await _backups.Restore(profile);
        _manager.Initialize(profile);
        // Selected before any of them runs, because several initializers may fill one record.
        var wanted = _initializers.FindAll(initializer => !profile.Has(initializer.Record));
        foreach (var initializer in wanted)
            initializer.Initialize();
    }

    /// <summary>Copies a profile saved by a newer version once, since saving it here may drop data.</summary>
    static void KeepNewer(Profile profile)
    {
        if (profile.CurrentVersion <= new Version(Device.Version))
            return;
        var copy = Path.ChangeExtension(File, $"{profile.CurrentVersion}.json");
        if (Persistence.Copy(File, copy))
            Log.Warning($"[Profile] {File} was saved by a newer version and is copied to {copy}");
    }
}
