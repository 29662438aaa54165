/*
 * Answers consent questions with fixed values and counts how often consent is set.
 */
namespace Game.Services.Tests;

/// <summary>A provider whose player has consented and whose own dialog fails.</summary>
sealed class ScriptedConsent : IConsentProvider
{
    public event Action? OnConsentUpdate;

    public int Acceptances { get; private set; }
    public bool AppTracking => false;
    public bool? GoogleAllowAdStorage => true;
    public bool? GoogleAllowAdUserData => false;
    public bool? GoogleAllowAdPersonalization { get; set; }

    public bool IsConsentRequired() => true;

    public bool HasUserConsent() => true;

    public void SetUserConsent()
    {
        // The count rises before the event, so a handler already reads the new value.
        Acceptances++;
        OnConsentUpdate?.Invoke();
    }

    public void UnsetUserConsent() { }

    public Task<bool> PrepareConsentFlow() => Task.FromResult(true);

    /// <summary>
    /// The exception leaves the call itself, not a returned task, and completion stays unset.
    /// </summary>
    public Task<bool> ShowConsent(TaskCompletionSource<bool> completion) => throw new InvalidOperationException();
}
