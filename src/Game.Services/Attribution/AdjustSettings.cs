namespace Game.Services.Attribution;

/// <summary>The provider's tokens for each platform, and the events that are reported to it.</summary>
sealed class AdjustSettings
{
    public List<AdjustConfig> Configs { get; init; } = [];
    public List<string> Events { get; init; } = [];

    /// <summary>Returns the tokens for a platform, or <c>null</c> if it has none.</summary>
    public AdjustConfig? Find(string platform) => Configs.Find(config => config.Platform == platform);

    public bool EventExists(string name) => Events.Contains(name);
}

sealed record AdjustConfig(string Platform, string AppToken)
{
    public List<EventToken> EventTokens { get; init; } = [];

    /// <summary>Returns an event's token, or its name if it has none.</summary>
    public string TokenOf(string name) => EventTokens.Find(entry => entry.Event == name)?.Token ?? name;
}

sealed record EventToken(string Event, string Token);
