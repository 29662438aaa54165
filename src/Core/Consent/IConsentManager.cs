namespace Core.Consent;

/// <summary>Asks for the player's consent to data processing and opens the legal pages.</summary>
public interface IConsentManager
{
    /// <summary>Whether the privacy and legal pages have an address. Hide their links otherwise.</summary>
    bool HasLegalPages { get; }

    bool IsConsentRequired();

    void ShowPrivacy();

    void ShowLegal();

    /// <summary>Asks for consent again, unless the question is already open.</summary>
    void ShowConsent();
}
