namespace Core.Assets;

/// <summary>A downloadable file that holds an asset.</summary>
/// <param name="Hash">The file's SHA-256 in lower-case hexadecimal digits.</param>
public sealed record AssetBundle(string Name, string Hash);

/// <summary>Describes where an asset or a bundle is found.</summary>
/// <param name="PrimaryKey">The GUID of an asset, or the name of a bundle.</param>
/// <param name="InternalId">The address. That of a bundle may contain a placeholder for the server.</param>
public sealed record ResourceLocation(string PrimaryKey, string InternalId, Type ResourceType)
{
    public IReadOnlyList<ResourceLocation> Dependencies { get; init; } = [];

    /// <summary>Set if the location is a bundle.</summary>
    public AssetBundle? Bundle { get; init; }

    /// <summary>Creates the asset from its loaded dependencies. Set if the location is an asset.</summary>
    public Func<object>? Load { get; init; }
}

/// <summary>A loaded catalogue, which maps keys to locations.</summary>
public class ResourceLocator(string id)
{
    readonly Dictionary<string, List<ResourceLocation>> _locations = [];

    public string ID => id;
    public IReadOnlyCollection<string> Keys => _locations.Keys;
    public IEnumerable<ResourceLocation> Locations => _locations.Values.SelectMany(list => list).Distinct();

    public void Add(ResourceLocation location, params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
        {
            _locations.TryAdd(key, []);
            _locations[key].Add(location);
        }
    }

    /// <summary>Returns the key's locations whose assets are a <typeparamref name="T"/>.</summary>
    public List<ResourceLocation> Locate<T>(string key) =>
        _locations.GetValueOrDefault(key)?.FindAll(location => location.ResourceType.IsAssignableTo(typeof(T))) ?? [];
}
