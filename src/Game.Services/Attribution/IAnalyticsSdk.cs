namespace Game.Services.Attribution;

/// <summary>The client of an outside analytics service. Bind an implementation to use one.</summary>
public interface IAnalyticsSdk
{
    void SetCollectionEnabled(bool isEnabled);

    void SetUserID(string userID);

    void SetConsent(AnalyticsConsent consent);

    /// <summary>Checks and repairs what the client needs. Returns the problem, or <c>null</c> if there is none.</summary>
    Task<string?> CheckDependencies();

    Task<string?> GetInstanceID();

    /// <param name="parameters">In order. Each value is a <c>string</c>, a <c>double</c> or a <c>long</c>.</param>
    void LogEvent(string name, IReadOnlyList<(string Name, object Value)> parameters);
}

public readonly record struct AnalyticsConsent(
    bool AnalyticsStorage,
    bool AdStorage,
    bool AdUserData,
    bool AdPersonalization
);
