using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <inheritdoc/>
public abstract class ECRecord(string id) : ContentRecord(id);

public interface IECRecordProfile : IContentRecordProfile<ECRecord>;

/// <summary>The saved records of all extended campaigns, by family.</summary>
[JsonPolymorph]
public sealed class ECProfile : ContentProfile<ECRecord>
{
    [JsonProperty("_profiles"), JsonConverter(typeof(JsonConverterRecordList<IECRecordProfile>))]
    readonly List<IECRecordProfile> _profiles = [];

    public override IReadOnlyList<IContentRecordProfile<ECRecord>> Profiles => _profiles;

    protected override void Add(IContentRecordProfile<ECRecord> profile)
    {
        if (profile is IECRecordProfile family)
            _profiles.Add(family);
    }
}

/// <summary>The records of one extended family, kept for good. Name it after the supertype plus "Profile".</summary>
public abstract class ECProfile<T> : ContentFamilyProfile<T, ECRecord>, IECRecordProfile
    where T : ECRecord;
