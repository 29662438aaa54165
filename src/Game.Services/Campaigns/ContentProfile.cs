using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>The records of one family of campaigns.</summary>
public interface IContentRecordProfile<T>
    where T : ContentRecord
{
    T? Get(string id);

    /// <summary>Adds a record unless one with its ID exists.</summary>
    void Add(T record);
    void Remove(T record);

    /// <summary>Drops or truncates what is no longer needed. Called when the profile has loaded.</summary>
    void Clean();
    void Clear();
}

/// <inheritdoc cref="IContentRecordProfile{T}"/>
public abstract class ContentRecordProfile<T> : ProfileRecord, IContentRecordProfile<T>
    where T : ContentRecord
{
    /// <summary>The records. A family that is saved under another key overrides this property.</summary>
    [JsonProperty("Records")]
    public virtual List<T> Records { get; } = [];

    public T? Get(string id) => Records.Find(record => record.ID == id);

    public void Add(T record)
    {
        if (Get(record.ID) != null)
            return;
        Records.Add(record);
        SetDirty();
    }

    public void Remove(T record)
    {
        if (Records.Remove(record))
            SetDirty();
    }

    public virtual void Clean() { }

    public virtual void Clear()
    {
        if (Records.Count == 0)
            return;
        Records.Clear();
        SetDirty();
    }
}

/// <summary>A family whose records derive from the record class of a kind of campaign.</summary>
public abstract class ContentFamilyProfile<T, TKind> : ContentRecordProfile<T>, IContentRecordProfile<TKind>
    where T : TKind
    where TKind : ContentRecord
{
    TKind? IContentRecordProfile<TKind>.Get(string id) => Get(id);

    void IContentRecordProfile<TKind>.Add(TKind record)
    {
        if (record is T own)
            Add(own);
    }

    void IContentRecordProfile<TKind>.Remove(TKind record)
    {
        if (record is T own)
            Remove(own);
    }
}

/// <summary>The families of one kind of campaign. A family's class is named after its supertype plus "Profile".</summary>
public abstract class ContentProfile<T> : ProfileRecord
    where T : ContentRecord
{
    public abstract IReadOnlyList<IContentRecordProfile<T>> Profiles { get; }

    /// <summary>Each family checks its own entries, so that one that is damaged does not cost the others.</summary>
    protected override bool AllowsEmptyEntries => true;

    public TProfile? Get<TProfile>()
        where TProfile : class => Profiles.OfType<TProfile>().FirstOrDefault();

    public IContentRecordProfile<T>? Get(Type type) => Profiles.FirstOrDefault(profile => profile.GetType() == type);

    public IContentRecordProfile<T>? Get(string name) =>
        Profiles.FirstOrDefault(profile => profile.GetType().Name == name);

    /// <summary>Returns the family of a class, creating it if there is none.</summary>
    public IContentRecordProfile<T> Fetch(Type type)
    {
        if (Get(type) is { } known)
            return known;
        if (!type.IsDefined(typeof(JsonPolymorphAttribute), inherit: false))
            throw new InvalidOperationException($"{type.Name} needs [JsonPolymorph] to be saved");
        var profile = (IContentRecordProfile<T>)Activator.CreateInstance(type)!;
        Add(profile);
        SetDirty();
        return profile;
    }

    public void Clean()
    {
        foreach (var profile in Profiles)
            profile.Clean();
    }

    protected abstract void Add(IContentRecordProfile<T> profile);
}
