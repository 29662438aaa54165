namespace Game.Services.Attribution;

/// <summary>Waits, without an overall limit, until the campaign that brought the player is known.</summary>
sealed class AttributionWaiter(
    IProfileManager profiles,
    ExperienceSelectionConfig config,
    INativeAlerts alerts,
    Loop loop
) : IAttribution
{
    const float PollSeconds = 0.1f;

    string? Campaign => profiles.Get<AdjustProfile>().Campaign;
    bool IsKnown => !string.IsNullOrWhiteSpace(Campaign);

    public async Task<AdvertTag> GetAdvertTag()
    {
        // Without a provider, the attribution's own set-up stores the campaign later in this frame.
        if (!IsKnown)
            await loop.NextFrame();
        while (!IsKnown)
        {
            var deadline = loop.Frame.RealTime + Math.Max(1, config.AttributionTimeoutSeconds);
            while (!IsKnown && Device.IsNetworkReachable && loop.Frame.RealTime < deadline)
                await loop.DelayUnscaled(PollSeconds);

            // The loading screen alone would not tell the player why the start takes so long.
            if (!IsKnown)
                await alerts.Show(new("nointernet.header", "nointernet.text", "button.ok"));
        }
        return AdvertTags.ParseAdvertTag(Campaign);
    }
}
