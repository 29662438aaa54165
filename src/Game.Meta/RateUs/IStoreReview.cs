namespace Game.Meta.RateUs;

/// <summary>The store's way to review the game. Whether it shows anything is the store's decision.</summary>
interface IStoreReview
{
    bool IsAvailable { get; }

    /// <summary>Returns what <see cref="Launch"/> needs, or the name of an error.</summary>
    Task<(object? Info, string? Error)> Request();

    /// <returns>The name of an error, or <c>null</c>.</returns>
    Task<string?> Launch(object? info);
}

/// <summary>Opens the store page in the browser, once per device.</summary>
sealed class StorePageReview(StoreConfig store, ISettings settings, IPlatform platform) : IStoreReview
{
    const string OpenedKey = "StoreReview.Opened";

    public bool IsAvailable => store.HasStorePage;

    public Task<(object? Info, string? Error)> Request() =>
        Task.FromResult<(object?, string?)>(IsAvailable ? (store.GetReviewURL(), null) : (null, "NoStorePage"));

    public Task<string?> Launch(object? info)
    {
        if (!settings.Has(OpenedKey))
        {
            settings.Set(OpenedKey, 1);
            settings.Save();
            platform.OpenUrl((string)info!);
        }
        return Task.FromResult<string?>(null);
    }
}
