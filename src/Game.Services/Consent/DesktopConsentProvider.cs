namespace Game.Services.Consent;

/// <summary>Requires consent as soon as any service is remote. It has no dialog and no advertising flags.</summary>
sealed class DesktopConsentProvider(ServerConfig servers, ISettings settings) : IConsentProvider
{
    public const string Key = "System.Consent";

    public event Action? OnConsentUpdate;

    public bool AppTracking => false;
    public bool? GoogleAllowAdStorage => null;
    public bool? GoogleAllowAdUserData => null;
    public bool? GoogleAllowAdPersonalization => null;

    public bool IsConsentRequired() => servers.HasRemote;

    public bool HasUserConsent() => settings.GetInt(Key) == 1;

    public void SetUserConsent() => Store(true);

    public void UnsetUserConsent() => Store(false);

    public Task<bool> PrepareConsentFlow() => Task.FromResult(true);

    public Task<bool> ShowConsent(TaskCompletionSource<bool> completion)
    {
        completion.TrySetResult(false);
        return completion.Task;
    }

    void Store(bool hasConsent)
    {
        settings.Set(Key, hasConsent ? 1 : 0);
        settings.Save();
        OnConsentUpdate?.Invoke();
    }
}
