using Game.Services.Kestrane;
using Newtonsoft.Json;

namespace Game.Services.ABTests;

[JsonPolymorph]
sealed class ABTestProfile : ProfileRecord
{
    const long Retention = 365L * TimeMachine.DAY_IN_S;

    [JsonProperty("Tests")]
    readonly List<ABTestRecord> _tests = [];

    public IReadOnlyList<ABTestRecord> Tests => _tests;

    /// <summary>Returns the test's record, creating it with the cohort if there is none.</summary>
    public ABTestRecord Fetch(string id, string? cohort)
    {
        if (_tests.Find(test => test.ID == id) is { } record)
            return record;
        _tests.Add(new(id, cohort));
        SetDirty();
        return _tests[^1];
    }

    /// <summary>Removes the tests that were completed more than a year ago.</summary>
    public void Clean() =>
        _tests.RemoveAll(test =>
            test.IsCompleted && TimeMachine.NowUnixSeconds() - test.CompletedTimestamp > Retention
        );
}

/// <summary>When each stage of an AB test was first seen, in Unix seconds; 0 if it was not.</summary>
sealed class ABTestRecord(string id, string? cohort) : ProfileRecord
{
    [JsonProperty("ID")]
    public string ID => id;

    [JsonProperty("Cohort")]
    public string? Cohort => cohort;

    [JsonProperty("ActivatedTimestamp")]
    public long ActivatedTimestamp
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("CompletedTimestamp")]
    public long CompletedTimestamp
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("ConcludedTimestamp")]
    public long ConcludedTimestamp
    {
        get;
        private set => Set(ref field, value);
    }

    [JsonProperty("Status")]
    public KestraneStatus Status
    {
        get;
        private set => Set(ref field, value);
    }

    public bool IsActivated => ActivatedTimestamp > 0;
    public bool IsCompleted => CompletedTimestamp > 0;
    public bool IsConcluded => ConcludedTimestamp > 0;

    public void Activate()
    {
        Status = KestraneStatus.ACTIVE;
        ActivatedTimestamp = TimeMachine.NowUnixSeconds();
    }

    public void Complete()
    {
        Status = KestraneStatus.COMPLETED;
        CompletedTimestamp = TimeMachine.NowUnixSeconds();
    }

    public void Conclude()
    {
        Status = KestraneStatus.DEACTIVATED;
        ConcludedTimestamp = TimeMachine.NowUnixSeconds();
    }

    public override string ToString() => $"{ID}:{Cohort}";
}
