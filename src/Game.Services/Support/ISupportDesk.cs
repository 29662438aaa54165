namespace Game.Services.Support;

public enum SupportLanguage
{
    English,
    Japanese,
    Korean,
    ChineseSimplified,
}

/// <param name="ChannelKey">Identifies the game's channel at the support desk.</param>
public sealed record SupportOptions(
    string ChannelKey,
    SupportLanguage Language,
    bool ValidateMetadata = true,
    bool TrackAnalytics = true
);

/// <summary>The customer support's client.</summary>
public interface ISupportDesk
{
    /// <summary>Whether there is a support desk behind this client.</summary>
    bool IsAvailable { get; }

    Task<bool> Initialize(SupportOptions options);

    void SetConversationTags(IReadOnlyList<string> tags);

    /// <param name="fields">Values by the support desk's field ids.</param>
    Task SetConversationFields(IReadOnlyDictionary<string, string> fields);

    Task ShowConversation();

    Task ShowHome();

    /// <summary>Returns the number of unread messages, or <c>null</c> if it cannot be determined.</summary>
    Task<int?> GetUnreadMessageCount();
}
