using System.Text;

namespace Core.Assets;

public enum AssetPlayMode
{
    Fast = 0,
    Virtual = 1,
    Packed = 2,
    Runtime = 3,
}

/// <summary>Thrown when a bundle cannot be downloaded.</summary>
public sealed class DownloadException(Response response) : IOException($"{response.Uri}: {response.Error}")
{
    public const string NO_INTERNET = "No Internet Connection";

    public Response Response => response;
}

/// <summary>Keeps the loaded catalogues and rewrites the addresses of their bundles.</summary>
public sealed class AssetsToolkit(AssetRegistry registry)
{
    readonly CoreCollections.OrderedDictionary<string, string> _mapping = [];
    readonly Dictionary<string, (string Placeholder, string Address)> _overrides = [];
    readonly List<ResourceLocator> _locators = [];

    /// <summary>Always <see cref="AssetPlayMode.Runtime"/>: content is downloaded and cached in every build.</summary>
    public static AssetPlayMode PlayMode => AssetPlayMode.Runtime;

    /// <summary>Releases a handle. Missing and released handles are ignored.</summary>
    public static void Release(AssetHandle? handle) => handle?.Release();

    public static bool IsNoInternetConnection(Exception? ex) =>
        ex switch
        {
            DownloadException download => download.Response
                is { Result: RequestResult.ConnectionError, Error: DownloadException.NO_INTERNET },
            IOException => IsNoInternetConnection(ex.InnerException),
            _ => false,
        };

    /// <summary>Logs a failed load as an error, or as a warning if the device is offline.</summary>
    public static void Report(Exception ex)
    {
        if (IsNoInternetConnection(ex))
            Log.Warning($"[Assets] {ex.Reason()}");
        else
            Log.Error($"[Assets] {ex.Reason()}", ex.Trace());
    }

    public static void TraceResourceLocation(string spacer, StringBuilder text, ResourceLocation? location)
    {
        if (location == null)
        {
            text.Append(spacer).Append("null\n");
            return;
        }
        var hasDependencies = location.Dependencies.Count > 0;
        text.Append($"{spacer}{location.InternalId}: {location.PrimaryKey} - dependencies: {hasDependencies}\n");
        foreach (var dependency in location.Dependencies)
            TraceResourceLocation(spacer + "-", text, dependency);
    }

    /// <summary>Makes a catalogue's assets loadable by their GUIDs. Throws if one of them is taken.</summary>
    public void Register(ResourceLocator locator)
    {
        var assets = locator.Locations.Where(location => location.Load != null).ToList();
        if (assets.Find(asset => registry.Find(asset.PrimaryKey) != null) is { } taken)
            throw new InvalidDataException($"The asset {taken.PrimaryKey} is already registered");
        foreach (var asset in assets)
            registry.Add(new(asset.PrimaryKey, asset.InternalId, asset.ResourceType, asset.Load!, IsTemplate: true));
        _locators.Add(locator);
    }

    public void Unregister(ResourceLocator locator)
    {
        if (!_locators.Remove(locator))
            return;
        foreach (var asset in locator.Locations.Where(location => location.Load != null))
            registry.Remove(asset.PrimaryKey);
    }

    /// <summary>Replaces a token in all bundle addresses. Tokens apply in the order first registered.</summary>
    public void Remap(string token, string value) => _mapping[token] = value;

    /// <summary>Replaces a placeholder in one bundle address, instead of the tokens.</summary>
    public void Remap(string id, string placeholder, string address) => _overrides[id] = (placeholder, address);

    /// <summary>Returns the address from which a location is loaded.</summary>
    public string Transform(ResourceLocation location)
    {
        var address = location.InternalId;
        if (location.Bundle == null)
            return address;
        if (_overrides.TryGetValue(address, out var own))
            address = address.Replace(own.Placeholder, own.Address);
        else
            foreach (var (token, value) in _mapping)
                address = address.Replace(token, value);
        var isWeb =
            address.StartsWith("http://", StringComparison.Ordinal)
            || address.StartsWith("https://", StringComparison.Ordinal);
        return isWeb ? address.Replace('\\', '/') : address;
    }

    /// <summary>Returns the locations of the first catalogue that knows the key, or <c>null</c>.</summary>
    public List<ResourceLocation>? Locate<T>(string key) =>
        _locators.Select(locator => locator.Locate<T>(key)).FirstOrDefault(found => found.Count > 0);

    /// <summary>Returns the remote bundles that the keys need, across all catalogues.</summary>
    public List<ResourceLocation> LocateDependencies(IEnumerable<string> keys) =>
        LocateDependencies(keys.SelectMany(key => _locators.SelectMany(locator => locator.Locate<object>(key))));

    /// <summary>Returns the remote bundles that the locations need, each once.</summary>
    public List<ResourceLocation> LocateDependencies(IEnumerable<ResourceLocation>? locations) =>
        [.. (locations ?? []).SelectMany(location => location.Dependencies).Where(IsRemote).Distinct()];

    public bool Contains(string key) => _locators.Exists(locator => locator.Keys.Contains(key));

    /// <summary>Describes all catalogues if <see cref="Constants.Debug"/> is set.</summary>
    public string TraceResourceLocatorsDetailed()
    {
        if (!Constants.Debug)
            return "";
        var text = new StringBuilder("Trace Locators Detailed\n");
        foreach (var locator in _locators)
        {
            text.Append($"{locator.ID}: {locator.Keys.Count} locations\n");
            foreach (var key in locator.Keys)
            {
                text.Append($"-key: {key}");
                locator.Locate<object>(key).ForEach(location => TraceResourceLocation("--", text, location));
            }
        }
        return text.ToString();
    }

    /// <summary>Logs which catalogues know a GUID if <see cref="Constants.Debug"/> is set.</summary>
    public void TraceResourceLocators(string source, string guid)
    {
        if (!Constants.Debug)
            return;
        var text = new StringBuilder($"Trace Locators: {source}\n");
        foreach (var locator in _locators)
        {
            var found = locator.Locate<object>(guid);
            text.Append($"{locator.ID}: {locator.Keys.Count} locations, ref: {found.Count > 0}\n");
            found.ForEach(location => TraceResourceLocation("-", text, location));
        }
        Log.Info(text.ToString());
    }

    bool IsRemote(ResourceLocation location) =>
        location.InternalId.Contains("://") || _mapping.Keys.Any(location.InternalId.Contains);
}
