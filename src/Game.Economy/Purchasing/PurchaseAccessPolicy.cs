namespace Game.Economy.Purchasing;

/// <summary>Decides whether this player may buy at all, and announces every change.</summary>
public sealed class PurchaseAccessPolicy(
    IProfileManager profiles,
    PurchasingSettings settings,
    EventDispatcher dispatcher
) : ILateTick
{
    (string? Campaign, IReadOnlyList<string>? Tags) _searched;
    bool _isBlocked;
    bool? _announced;

    public bool IsAvailable => profiles.IsActive && !IsBlocked();

    public void LateTick(float dt)
    {
        var isAvailable = IsAvailable;
        if (_announced == isAvailable)
            return;
        _announced = isAvailable;
        dispatcher.Dispatch(new PurchaseEvent(PurchaseEvent.AVAILABILITY_CHANGED));
    }

    static bool HasTag(string? campaign, IReadOnlyList<string>? tags) =>
        campaign != null
        && tags != null
        && tags.Any(tag =>
            !string.IsNullOrWhiteSpace(tag) && campaign.Contains(tag.Trim(), StringComparison.OrdinalIgnoreCase)
        );

    bool IsBlocked()
    {
        var current = (profiles.Get<AdjustProfile>().Campaign, settings.Config.PurchaseBlockedCampaignTags);
        if (current != _searched)
        {
            _searched = current;
            _isBlocked = HasTag(_searched.Campaign, _searched.Tags);
        }
        return _isBlocked;
    }
}
