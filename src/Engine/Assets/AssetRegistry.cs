namespace Engine;

/// <summary>An asset that configurations and saved games refer to by GUID.</summary>
/// <param name="IsTemplate">Whether each use creates a new instance instead of sharing one.</param>
public sealed record AssetEntry(string Guid, string Name, Type Type, Func<object> Load, bool IsTemplate = false);

/// <summary>Maps GUIDs to assets.</summary>
public sealed class AssetRegistry
{
    readonly Dictionary<string, AssetEntry> _entries = [];
    readonly Dictionary<string, object> _shared = [];

    public IReadOnlyCollection<AssetEntry> Entries => _entries.Values;

    public void Add(AssetEntry entry)
    {
        if (!_entries.TryAdd(entry.Guid, entry))
            throw new ArgumentException(
                $"'{entry.Name}' and '{_entries[entry.Guid].Name}' share the GUID {entry.Guid}"
            );
    }

    public AssetEntry? Find(string? guid) => guid != null && _entries.TryGetValue(guid, out var entry) ? entry : null;

    public T Load<T>(string guid) =>
        (T)Load(Find(guid) ?? throw new KeyNotFoundException($"No asset has the GUID {guid}"));

    public object Load(AssetEntry entry)
    {
        if (entry.IsTemplate)
            return entry.Load();
        return _shared.TryGetValue(entry.Guid, out var known) ? known : _shared[entry.Guid] = entry.Load();
    }
}
