namespace Core.Setup;

/// <summary>A capability that a service grants when its set-up succeeds.</summary>
public enum SetupID
{
    Localization = 0,
    Profile = 1,
    Consent = 2,
    GDPR = 3,
    Analytics = 4,
    DeferredAnalytics = 5,
    Advert = 6,
    Session = 7,
    Zendesk = 8,
    Facebook = 9,
    Socials = 10,
    Vaultrin = 11,
    Ostrel = 12,
    Manifest = 13,
    Leaderboard = 14,
    Feature = 15,
    AdvertProvider = 16,
    Inventory = 17,
    Billing = 18,
    AghanimBilling = 19,
    Audio = 20,
    ExtendContent = 21,
    Adjust = 22,
    Firebase = 23,
    ReturnUser = 24,
    Fonts = 25,
    Items = 26,
    PushNotifications = 27,
    Experience = 28,
}

public enum SetupStatus
{
    Waiting = 0,
    Loading = 1,
    Failure = 2,
    Success = 3,
}

/// <summary>The ids that must be ready before the first playable state.</summary>
public static class RequiredSetup
{
    public static IReadOnlyList<SetupID> ID_LIST { get; } =
    [SetupID.Localization, SetupID.Profile, SetupID.GDPR, SetupID.Experience, SetupID.Manifest, SetupID.Leaderboard];
}
