using Game.Settings;
using Newtonsoft.Json;

namespace Game.Tutorials;

/// <summary>Identifies a tutorial in saved games and remote lists.</summary>
public sealed class TutorialScriptReference(string? guid) : AssetReference(guid);

/// <summary>Data that a tutorial saves until it is completed.</summary>
public interface ITutorialCustomRecord;

/// <summary>The progress of a tutorial that has started.</summary>
[JsonPolymorph]
public sealed class TutorialRecord : ProfileRecord
{
    [JsonProperty("customRecords", NullValueHandling = NullValueHandling.Ignore)]
    [JsonConverter(typeof(JsonConverterRecordList<ITutorialCustomRecord>))]
    List<ITutorialCustomRecord>? _customRecords;

    /// <summary>The key of the step at which the tutorial resumes.</summary>
    [JsonProperty("step", NullValueHandling = NullValueHandling.Ignore)]
    public string? Step
    {
        get;
        set => Set(ref field, value);
    }

    public IReadOnlyList<ITutorialCustomRecord> CustomRecords => _customRecords ?? [];

    public void AddCustomRecord(ITutorialCustomRecord record)
    {
        _customRecords ??= [];
        _customRecords.Add(record);
        SetDirty();
    }

    public void RemoveCustomRecord(ITutorialCustomRecord record)
    {
        _customRecords?.Remove(record);
        if (_customRecords is [])
            _customRecords = null;
        SetDirty();
    }
}

/// <summary>Stores completed tutorials, resume points, and markers for one-off facts.</summary>
[JsonPolymorph]
public sealed class TutorialProfile : ProfileRecord
{
    [JsonProperty("Completed")]
    readonly List<TutorialScriptReference> _completed = [];

    [JsonProperty("Markers")]
    readonly HashSet<string> _markers = [];

    [JsonProperty("Records")]
    readonly Dictionary<string, TutorialRecord> _records = [];

    public IReadOnlyCollection<string> Markers => _markers;
    public IReadOnlyCollection<TutorialRecord> Records => _records.Values;

    public bool IsCompleted(TutorialScriptReference reference) => _completed.Contains(reference);

    public void CompleteTutorial(TutorialScriptReference reference)
    {
        if (!IsCompleted(reference))
            _completed.Add(reference);
        _records.Remove(KeyOf(reference));
        SetDirty();
    }

    /// <summary>Forgets a tutorial's completion and progress.</summary>
    public void Remove(TutorialScriptReference reference)
    {
        _records.Remove(KeyOf(reference));
        _completed.Remove(reference);
        SetDirty();
    }

    public void AddMarker(string marker)
    {
        if (_markers.Add(Verify(marker, nameof(AddMarker))))
            SetDirty();
    }

    public bool HasMarker(string marker) => _markers.Contains(Verify(marker, nameof(HasMarker)));

    public bool TryGetRecord(TutorialScriptReference reference, out TutorialRecord? record) =>
        _records.TryGetValue(KeyOf(reference), out record);

    /// <summary>Returns a tutorial's record, and creates it if there is none.</summary>
    public TutorialRecord AcquireRecord(TutorialScriptReference reference) =>
        _records[KeyOf(reference)] = _records.GetValueOrDefault(KeyOf(reference)) ?? new();

    static string KeyOf(TutorialScriptReference reference) => reference.AssetGUID ?? "";

    static string Verify(string marker, string operation) =>
        string.IsNullOrEmpty(marker)
            ? throw new ArgumentNullException(
                nameof(marker),
                $"[TutorialProfile] {operation}: Specified marker is null or empty"
            )
            : marker;
}

sealed class TutorialMarkers(IProfileManager profile) : ITutorialMarkers
{
    public void AddMarker(string marker) => profile.Get<TutorialProfile>().AddMarker(marker);
}
