namespace Core.Consent;

/// <summary>Knows whether the player must be asked for consent, and holds the answer for outside services.</summary>
public interface IConsentProvider
{
    /// <summary>Raised when the consent flags change.</summary>
    event Action? OnConsentUpdate;

    /// <summary>Whether the system allows tracking across applications.</summary>
    bool AppTracking { get; }

    /// <summary>The player's advertising consent, or <c>null</c> while it is unknown.</summary>
    bool? GoogleAllowAdStorage { get; }

    /// <inheritdoc cref="GoogleAllowAdStorage"/>
    bool? GoogleAllowAdUserData { get; }

    /// <inheritdoc cref="GoogleAllowAdStorage"/>
    bool? GoogleAllowAdPersonalization { get; }

    bool IsConsentRequired();

    bool HasUserConsent();

    void SetUserConsent();

    void UnsetUserConsent();

    /// <summary>Gets ready to answer. Start-up cannot continue unless this returns true.</summary>
    Task<bool> PrepareConsentFlow();

    /// <summary>Shows the provider's own dialog and completes with whether consent was given.</summary>
    Task<bool> ShowConsent(TaskCompletionSource<bool> completion);
}
