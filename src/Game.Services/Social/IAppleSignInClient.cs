namespace Game.Services.Social;

/// <summary>The platform's sign-in client. Bind an implementation to offer the sign-in.</summary>
public interface IAppleSignInClient
{
    event Action<string>? CredentialsRevoked;

    /// <summary>Delivers the pending callbacks. Called every frame.</summary>
    void Update();

    /// <summary>Shows the platform's dialog, without asking for the name or the e-mail address.</summary>
    void Login(Action<AppleCredential> onSuccess, Action<AppleError> onError);

    /// <summary>Signs in silently with a credential that the device already holds.</summary>
    void QuickLogin(Action<AppleCredential> onSuccess, Action<AppleError> onError);

    void GetCredentialState(string userID, Action<AppleCredentialState> onSuccess, Action<AppleError> onError);
}

public enum AppleCredentialKind
{
    Unknown,
    AppleID,
    Password,
}

public enum AppleCredentialState
{
    Revoked,
    Authorized,
    NotFound,
    Transferred,
}

public sealed record AppleCredential(AppleCredentialKind Kind, string? UserID);

public sealed record AppleError(int Code, string? FailureReason = null, string? Description = null);
