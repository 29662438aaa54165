namespace Game.Badges;

public static class BadgesEventSignal
{
    public const string UPDATE = "BadgesEventSignal.UPDATE";
}

/// <summary>Tracks which features have something new at which place on screen. Nothing is saved.</summary>
public sealed class BadgeDisplayManager(EventDispatcher dispatcher)
{
    readonly Dictionary<string, HashSet<string>> _placements = [];

    public void Notify(string ownerID, params ReadOnlySpan<string> placements)
    {
        var isChanged = false;
        foreach (var placement in placements)
        {
            if (!_placements.TryGetValue(placement, out var owners))
                _placements[placement] = owners = [];
            isChanged |= owners.Add(ownerID);
        }
        if (isChanged)
            NotifyUpdate();
    }

    public void ClearNotify(string owner, params ReadOnlySpan<string> placements)
    {
        var isChanged = false;
        foreach (var placement in placements)
            isChanged |= _placements.TryGetValue(placement, out var owners) && owners.Remove(owner);
        if (isChanged)
            NotifyUpdate();
    }

    public bool HasNotify(string? placementID) => GetNotifyCount(placementID) > 0;

    public int GetNotifyCount(string? placementID) =>
        !string.IsNullOrEmpty(placementID) && _placements.TryGetValue(placementID, out var owners) ? owners.Count : 0;

    void NotifyUpdate() => dispatcher.Dispatch(new SignalEvent(BadgesEventSignal.UPDATE));
}

static class BadgesInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<BadgeDisplayManager>().Eager();
}
