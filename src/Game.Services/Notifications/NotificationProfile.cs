using Newtonsoft.Json;

namespace Game.Services.Notifications;

/// <param name="Timestamp">The delivery time in Unix seconds.</param>
/// <param name="Shown">Whether that time has passed.</param>
sealed record NotificationProfileData(string? ID, long Timestamp, bool Shown);

/// <summary>The current plan, and the notifications that were delivered today.</summary>
[JsonPolymorph]
sealed class NotificationProfile : ProfileRecord
{
    [JsonProperty("Notifications")]
    readonly List<NotificationProfileData?> _notifications = [];

    protected override bool AllowsEmptyEntries => true;

    [JsonProperty("Counters"), JsonConverter(typeof(JsonConverterDictionary<int>))]
    readonly Dictionary<string, int> _counters = [];

    /// <summary>Whether the question for the system's permission has been settled.</summary>
    [JsonProperty("RegistrationComplete")]
    public bool RegistrationComplete
    {
        get;
        set => Set(ref field, value);
    }

    public IEnumerable<NotificationProfileData> Notifications => _notifications.OfType<NotificationProfileData>();

    /// <summary>The number of deliveries of each id over the life of the profile.</summary>
    public IReadOnlyDictionary<string, int> Counters => _counters;

    public void Add(Notification notification)
    {
        _notifications.Add(new(notification.ID, notification.Timestamp, Shown: false));
        SetDirty();
    }

    /// <summary>Counts the entries whose time has passed as delivered, and keeps only today's deliveries.</summary>
    /// <param name="midnight">The start of the local day, in Unix seconds.</param>
    public void Flush(long now, long midnight)
    {
        var delivered = new List<NotificationProfileData>();
        foreach (var entry in Notifications)
        {
            if (entry.ID == null || !entry.Shown && entry.Timestamp >= now)
                continue;
            if (!entry.Shown)
                _counters[entry.ID] = _counters.GetValueOrDefault(entry.ID) + 1;
            if (entry.Timestamp >= midnight)
                delivered.Add(entry with { Shown = true });
        }
        if (delivered.SequenceEqual(_notifications))
            return;
        _notifications.Clear();
        _notifications.AddRange(delivered);
        SetDirty();
    }

    /// <summary>Forgets all entries and counters.</summary>
    public void ForceFlush()
    {
        if (_notifications.Count + _counters.Count > 0)
            SetDirty();
        _notifications.Clear();
        _counters.Clear();
    }
}
