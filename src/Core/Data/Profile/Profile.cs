using System.ComponentModel.DataAnnotations;
using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>The player's saved state: their identity and one record per module.</summary>
public sealed class Profile : ProfileRecord, IProfileParameterProvider
{
    public const string FILE_NAME = "Profile.json";

    /// <summary>The device setting that holds the player's id.</summary>
    public const string ID_KEY = "System.Profile.ID";

    // The serializer must not call the getters of these two, which repair missing values.
    [JsonProperty("UserSeed")]
    string? _userSeed;

    [JsonProperty("UserID"), StringLength(Device.MaxIdLength)]
    string? _userID;

    [JsonProperty("Records", Order = 1)]
    readonly ProfileRecords _records = new();

    long _timespend;

    [JsonConstructor]
    Profile() { }

    public Profile(string id)
        : this(id, TimeMachine.NowUnixSeconds()) { }

    public Profile(string id, long timestamp)
    {
        UserSeed = NewSeed();
        UserID = id;
        InstallVersion = CurrentVersion = new Version(Device.Version);
        Timestamp = timestamp;
    }

    /// <summary>The player's own seed for random numbers.</summary>
    public string UserSeed
    {
        get => _userSeed ??= NewSeed();
        set => Set(ref _userSeed, value);
    }

    public string UserID
    {
        get
        {
            if (!string.IsNullOrWhiteSpace(_userID))
                return _userID;
            Log.Error("[Profile] User ID is EMPTY");
            return _userID = Device.UserID;
        }
        set => Set(ref _userID, value);
    }

    [JsonProperty("SocialUserID")]
    public string? SocialUserID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("SaveID")]
    public long SaveID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("InstallVersion"), JsonConverter(typeof(JsonConverterVersion))]
    public Version InstallVersion
    {
        get;
        set => Set(ref field, value);
    } = new(0, 0);

    /// <summary>The version of the game that last migrated the records.</summary>
    [JsonProperty("CurrentVersion"), JsonConverter(typeof(JsonConverterVersion))]
    public Version CurrentVersion
    {
        get;
        set => Set(ref field, value);
    } = new(0, 0);

    /// <summary>The profile's creation time in Unix seconds.</summary>
    [JsonProperty("Timestamp")]
    public long Timestamp { get; private init; }

    /// <summary>Seconds spent in the game.</summary>
    [JsonProperty("Timespend")]
    public long Timespend
    {
        get => _timespend;
        set => Set(ref _timespend, value);
    }

    [JsonProperty("Timelapse")]
    public long Timelapse
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("VaultrinOpened")]
    public bool VaultrinOpened
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the profile was created in this run rather than loaded.</summary>
    public bool Initial { get; internal set; }

    [JsonProperty("Initial", Order = 2)]
    bool WrittenInitial => Initial;

    internal ProfileRecords Records => _records;

    /// <summary>Returns the id of a new profile: the one in the device's settings, or the device's own.</summary>
    public static string InitialID(ISettings settings) =>
        settings.GetText(ID_KEY) is { Length: > 0 and <= Device.MaxIdLength } id ? id : Device.UserID;

    internal bool HasUserID => !string.IsNullOrWhiteSpace(_userID);

    /// <summary>Whether the loaded document lacked the user id or the records, or had an unreadable record.</summary>
    public bool IsDamaged => !HasUserID || !_records.IsIntact;

    /// <summary>Returns the record of a class, creating it on first use.</summary>
    public T Get<T>()
        where T : ProfileRecord, new() => (T)Get(typeof(T));

    internal ProfileRecord Get(Type type)
    {
        var key = KeyOf(type);
        return _records[key] ??= (ProfileRecord)Activator.CreateInstance(type)!;
    }

    internal bool Has(Type type) => _records[KeyOf(type)] != null;

    /// <summary>Returns the serialized text of a record.</summary>
    internal string? TextOf(Type type) => _records.TextOf(KeyOf(type));

    /// <inheritdoc cref="ProfileRecords.LoadedTextOf"/>
    internal string? LoadedTextOf(Type type) => _records.LoadedTextOf(KeyOf(type));

    /// <summary>Returns a copy of a record as JSON, for code that cannot name its class.</summary>
    public JObject? Read(string key) => _records.TextOf(key) is ['{', ..] text ? Json.Parse(text) : null;

    /// <summary>Changes a record as JSON, if it exists. The record is replaced, so use this only in migrations.</summary>
    public void Edit(string key, Action<JObject> edit)
    {
        if (Read(key) is not { } record)
            return;
        edit(record);
        _records.Read(key, record, JsonSerializer.Create(Json.SETTINGS));
        SetDirty();
    }

    /// <summary>Returns all records assignable to <typeparamref name="T"/>.</summary>
    public IEnumerable<T> Find<T>() => _records.All.OfType<T>();

    public void Add(ProfileRecord record)
    {
        _records[KeyOf(record.GetType())] = record;
        SetDirty();
    }

    public IEnumerable<(string Name, object? Value)> Parameters
    {
        get
        {
            var platform = Running<IPlatform>.Service;
            yield return ("user_id", UserID);
            yield return ("platform", Device.Platform);
            yield return ("device_os", Device.OperatingSystem);
            yield return ("device_model", platform.DeviceModel);
            yield return ("device_name", platform.DeviceName);
            yield return ("install_version", InstallVersion.ToString());
            yield return ("current_version", CurrentVersion.ToString());
            yield return ("install_timestamp", Timestamp);
            yield return ("install_real_time", TimeMachine.NowUnixSeconds() - Timestamp);
            yield return ("install_game_time", Timespend);
            foreach (var provider in Find<IProfileParameterProvider>())
            foreach (var parameter in provider.Parameters)
                if (!string.IsNullOrWhiteSpace(parameter.Name) && parameter.Value != null)
                    yield return parameter;
        }
    }

    /// <summary>Serializes the profile from the cached texts of its records, without joining them.</summary>
    public string[] ToPieces()
    {
        using var text = new TextPieces();
        Json.Write(text, this);
        return text.Take();
    }

    /// <summary>Adds play time without marking the profile dirty, so that time alone causes no save.</summary>
    internal void Spend(long seconds) => _timespend += seconds;

    static string KeyOf(Type type) =>
        JsonPolymorphBuilder.GetTarget(type)
        ?? throw new InvalidOperationException($"{type.Name} needs [JsonPolymorph] to be stored in the profile");

    static string NewSeed() => BitConverter.ToInt64(RandomNumberGenerator.GetBytes(8)).ToString();
}

/// <summary>Describes the player to analytics and matchmaking.</summary>
public interface IProfileParameterProvider
{
    IEnumerable<(string Name, object? Value)> Parameters { get; }
}
