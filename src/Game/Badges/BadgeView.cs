using Engine.Graphics;

namespace Game.Badges;

/// <summary>Shows a marker in its parent's upper corner while a placement has notifications.</summary>
public class BadgeView : Element
{
    public const string READY = "ready",
        DISABLED = "disabled";

    readonly StateViewContainer _state;
    BadgeDisplayManager? _manager;
    bool _displayAllowed = true;

    public BadgeView(string badgeID = "")
    {
        BadgeID = badgeID;
        IgnoresLayout = true;
        IgnoresPointer = true;
        Add(Marker);
        _state = [new StateViewActivity(Marker, READY)];
        _state.State = DISABLED;
    }

    public string BadgeID { get; private set; }
    public string State => _state.State;

    protected Badge Marker { get; } = NewMarker.Create();
    protected int Count => _manager?.GetNotifyCount(BadgeID) ?? 0;

    public void SetBadgeID(string id)
    {
        BadgeID = id;
        UpdateView();
    }

    /// <summary>Suppresses or allows the badge, for example while its button is locked.</summary>
    public void SetDisplayAllowed(bool allowed)
    {
        _displayAllowed = allowed;
        UpdateView();
    }

    public bool HasBadge() => _displayAllowed && Count > 0;

    [EventHandler(BadgesEventSignal.UPDATE)]
    public void UpdateView()
    {
        if (HasBadge())
            OnUpdateView();
        _state.State = HasBadge() ? READY : DISABLED;
    }

    /// <summary>Called on each update while the badge is shown.</summary>
    protected virtual void OnUpdateView() { }

    [Inject]
    void Construct(BadgeDisplayManager manager)
    {
        _manager = manager;
        UpdateView();
    }
}

/// <summary>A badge that shows the number of notifications.</summary>
public sealed class BadgeViewCount(string badgeID = "") : BadgeView(badgeID)
{
    protected override void OnUpdateView() => Marker.SetLiteral("{0}", Count);
}

/// <summary>The red dot on a button with something new behind it. What can be taken has a number instead.</summary>
public static class NewMarker
{
    /// <summary>Creates a hidden marker that sits on its parent's upper corner.</summary>
    public static Badge Create()
    {
        var marker = new Badge()
        {
            IgnoresLayout = true,
            IgnoresPointer = true,
            Place = Place.At(1, 1, 0, 0, 12, 12),
        };
        marker.Object.IsActiveSelf = false;
        return marker;
    }
}
