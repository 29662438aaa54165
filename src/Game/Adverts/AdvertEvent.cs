namespace Game.Adverts;

/// <summary>Reports the steps of loading and showing an advert.</summary>
public sealed class AdvertEvent(string type, AdvertType advertType, string? placement = null, bool count = false)
    : Event(type)
{
    public const string LOADING = "AdvertEvent.LOADING";
    public const string LOADING_SUCCESS = "AdvertEvent.LOADING_SUCCESS";
    public const string LOADING_FAILURE = "AdvertEvent.LOADING_FAILURE";
    public const string DISPLAY = "AdvertEvent.DISPLAY";
    public const string DISPLAY_SUCCESS = "AdvertEvent.DISPLAY_SUCCESS";
    public const string DISPLAY_FAILURE = "AdvertEvent.DISPLAY_FAILURE";
    public const string DISPLAYED = "AdvertEvent.DISPLAYED";
    public const string DISMISS = "AdvertEvent.DISMISS";
    public const string SUCCESS = "AdvertEvent.SUCCESS";

    public AdvertType AdvertType => advertType;
    public string? AdvertPlacement => placement;

    /// <summary>Whether a success counts as a watched advert. One paid with a token does not.</summary>
    public bool Count => count;
}
