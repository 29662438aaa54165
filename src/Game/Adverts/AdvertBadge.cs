namespace Game.Adverts;

/// <summary>Switches its state views according to whether a placement can show an advert.</summary>
public sealed class AdvertBadge(string? placementID = null) : Element
{
    public const string Ready = "ready",
        NotReady = "disabled";

    [Inject]
    readonly IAdvertManager _adverts = null!;

    string? _placementID = placementID;
    CancellationTokenSource? _poll;

    /// <summary>Whether to ask again every second while the placement is not ready.</summary>
    public bool UpdateCheck { get; init; }

    public StateViewContainer Container { get; } = new();

    /// <summary>Whether there is a placement to ask for.</summary>
    public bool IsPlacementReady => !string.IsNullOrEmpty(_placementID);

    public void Initialize(string? placementID)
    {
        _placementID = placementID;
        Refresh();
    }

    public bool IsReady() => _adverts.FindPlacement(_placementID)?.IsReady() == true;

    [Inject, EventHandler(AdvertEvent.DISMISS), EventHandler(AdvertEvent.SUCCESS)]
    [EventHandler(AdvertEvent.DISPLAY_FAILURE), EventHandler(AdvertEvent.DISPLAY_SUCCESS)]
    [EventHandler(AdvertEvent.LOADING_FAILURE), EventHandler(AdvertEvent.LOADING_SUCCESS)]
    public void Refresh()
    {
        var isReady = IsReady();
        Container.State = isReady ? Ready : NotReady;
        _poll?.Cancel();
        if (!UpdateCheck || !IsPlacementReady || isReady || !IsActive)
            return;
        _poll = new();
        Poll(_poll.Token).Forget();
    }

    protected override void Enabled() => Refresh();

    protected override void Disabled() => _poll?.Cancel();

    async Task Poll(CancellationToken ct)
    {
        await Object.Scene!.Loop.Delay(1, ct);
        Refresh();
    }
}
