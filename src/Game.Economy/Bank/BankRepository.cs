namespace Game.Economy.Bank;

/// <summary>Finds shops by ID or by item. The first shop registered under a key keeps it.</summary>
sealed class BankRepository
{
    readonly Dictionary<string, BankSettings> _banks = [];

    [Inject]
    readonly IRemoteConfigRepository _remote = null!;

    public BankRepository(List<BankSettings> banks) => banks.ForEach(Register);

    public void Register(BankSettings settings)
    {
        foreach (var key in KeysOf(settings.Config))
            _banks.TryAdd(key, settings);
    }

    public void Unregister(BankSettings settings)
    {
        foreach (var key in KeysOf(settings.Config))
            _banks.Remove(key);
    }

    public BankConfig? Get(string? id) => _banks.GetValueOrDefault(id ?? "")?.Config;

    public BankConfig? Get(ItemReference reference) => Get(reference.AssetGUID);

    static IEnumerable<string> KeysOf(BankConfig config) =>
        new[] { config.ID, config.Reference?.AssetGUID ?? "" }.Where(key => !string.IsNullOrWhiteSpace(key));

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate()
    {
        foreach (var settings in _banks.Values)
            settings.Refresh(_remote);
    }
}
