namespace Core.Assets;

/// <summary>Loads sprite atlases by name.</summary>
public interface IAtlasProvider
{
    string ID { get; }

    bool CanProvide(string? name);

    /// <summary>Calls back with the atlas, or with <c>null</c> if loading fails. Ignores unknown names.</summary>
    void Provide(string name, params IReadOnlyList<Action<SpriteAtlas?>?> callbacks);
}

/// <summary>Provides the atlases at a list of addresses. An atlas is named after its file.</summary>
public sealed class AtlasProvider(string id, IEnumerable<string> addresses, AssetsToolkit assets) : IAtlasProvider
{
    public const string ATLAS_EXTENSION = ".spriteatlas";

    readonly List<string> _locations =
    [
        .. addresses
            .Where(address => address.EndsWith(ATLAS_EXTENSION, StringComparison.Ordinal))
            .Select(address => address[..^ATLAS_EXTENSION.Length]),
    ];

    public string ID => id;

    public bool CanProvide(string? name) => !string.IsNullOrEmpty(name) && Find(name) != null;

    public void Provide(string name, params IReadOnlyList<Action<SpriteAtlas?>?> callbacks)
    {
        if (Find(name) is not { } location)
            return;
        var atlas = Load(location + ATLAS_EXTENSION);
        foreach (var callback in callbacks)
            callback?.Invoke(atlas);
    }

    public override string ToString() => ID;

    string? Find(string name) => _locations.Find(location => location.EndsWith($"/{name}", StringComparison.Ordinal));

    SpriteAtlas? Load(string address)
    {
        try
        {
            return (SpriteAtlas?)assets.Locate<SpriteAtlas>(address)?[0].Load?.Invoke();
        }
        catch (Exception ex)
        {
            AssetsToolkit.Report(ex);
            return null;
        }
    }
}
