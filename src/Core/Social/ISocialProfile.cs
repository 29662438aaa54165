namespace Core.Social;

/// <summary>A profile record for an account at a social network.</summary>
public interface ISocialProfile
{
    /// <summary>The network's name in lower case.</summary>
    string SocialNetwork { get; }

    /// <summary>The account's id while it is connected, otherwise <c>null</c>.</summary>
    string? SocialID { get; }
    string? FirstName { get; }
    string? LastName { get; }
    string? Email { get; }
    bool Connected { get; }

    /// <param name="platform">One of <see cref="Device.Platforms"/>.</param>
    bool IsSupported(string platform);

    /// <summary>Forgets the account without marking the profile dirty.</summary>
    void Reset() { }
}

/// <summary>Signals raised when an account at any network is connected or disconnected.</summary>
public static class SocialEvent
{
    public const string LOGIN = "SocialEvent.LOGIN";
    public const string LOGOUT = "SocialEvent.LOGOUT";
}
