namespace Game.Adverts;

/// <summary>A named place in the game that shows adverts.</summary>
public interface IAdvertPlacement
{
    string ID { get; }

    /// <summary>The seconds for which an interval still holds the placement back.</summary>
    long Timeout { get; }

    bool IsReady() => IsReady(out _);
    bool IsReady(out AdvertStatus status);

    /// <summary>Reports that the advert was offered to the player.</summary>
    void Display(AdvertStatus status);

    /// <summary>Shows an advert. Cancelled if the game state ends meanwhile.</summary>
    Task<AdvertResult> Watch();

    /// <summary>Returns one line that says whether the placement is ready, and if not, why.</summary>
    string Trace() => ID;

    void OnAdClicked(AdvertData data) { }
    void OnAdDisplayed(AdvertData data) { }
    void OnAdDisplayFailed(AdvertData data) { }
    void OnAdHidden(AdvertData data) { }
    void OnAdReceivedReward(AdvertData data) { }

    /// <summary>May arrive after the advert was closed, and after the placement was disposed.</summary>
    void OnAdRevenuePaid(AdvertData data) { }
    void OnAdReviewCreativeIdGenerated(AdvertData data) { }
}

/// <summary>Configures a placement. Other configurations name its ID.</summary>
public interface IAdvertPlacementConfig;
