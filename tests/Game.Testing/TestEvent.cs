/*
 * Defines a campaign type for tests: a model that logs its lifecycle, a configuration that can
 * make loading fail and a record that keeps a score. The configuration ties them together, since
 * it names the profile, record and model types and carries the supertype. TestCalendar registers
 * the same supertype and type with the game.
 */
using Game.Services.Campaigns;
using Game.Services.Kestrane;
using Newtonsoft.Json;

namespace Game.Testing;

/// <summary>The smallest loadable campaign. It records the hooks that were called.</summary>
public sealed class TestEventModel(Campaign campaign, TestEventConfig config, TestEventRecord record)
    : LCModel<TestEventConfig, TestEventRecord>(campaign, config, record)
{
    public const string TYPE = "TestEvent";
    public const string SUPERTYPE = "LoadableTestEvent";

    public List<string> Hooks { get; } = [];

    protected override Task<bool> OnInitialize()
    {
        // Logged before the result is known, so a refused initialization leaves this entry too.
        Hooks.Add("initialize");
        return Task.FromResult(!Config.Refuses);
    }

    protected override void OnActivate() => Hooks.Add("activate");

    /// <summary>
    /// The status is part of the entry, so a test can tell one way of completing from another.
    /// </summary>
    protected override void OnComplete(ContentStatus status) => Hooks.Add($"complete {status}");

    protected override void OnDispose() => Hooks.Add("dispose");
}

[LCSupertype(TestEventModel.SUPERTYPE)]
public sealed class TestEventConfig : LCConfig
{
    [JsonProperty("Prize")]
    public int Prize { get; init; }

    /// <summary>Whether the model's initialization fails.</summary>
    [JsonProperty("Refuses")]
    public bool Refuses { get; init; }

    public override Type ProfileType => typeof(LoadableTestEventProfile);
    public override Type RecordType => typeof(TestEventRecord);
    public override Type ModelType => typeof(TestEventModel);
}

public sealed class TestEventRecord(string id) : LCRecord(id)
{
    [JsonProperty("Score")]
    public int Score
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
public sealed class LoadableTestEventProfile : LCProfile<TestEventRecord>;
