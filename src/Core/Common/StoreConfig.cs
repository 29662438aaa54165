namespace Core.Common;

/// <summary>The addresses of the game's store and review pages.</summary>
public sealed record StoreConfig(
    string Store,
    string? AppStore = null,
    string? PlayMarket = null,
    string? Amazon = null,
    string? Uwp = null,
    string? UwpReview = null
)
{
    /// <summary>Whether the game has a store page. Hide whatever would open it otherwise.</summary>
    public bool HasStorePage => !string.IsNullOrWhiteSpace(GetStoreURL());

    public string? GetStore() =>
        Device.Platform switch
        {
            Device.ANDROID => PlayMarket,
            Device.AMAZON => Amazon,
            Device.IOS => AppStore,
            Device.WSA => Uwp,
            _ => Store,
        };

    public string GetStoreURL() => GetStore() is { Length: > 0 } own ? own : Store;

    public string GetReviewURL() => Device.WindowsUniversal && UwpReview is { Length: > 0 } own ? own : GetStoreURL();
}
