namespace Game.Adverts;

/// <summary>Whether a placement can show an advert, and if not, why.</summary>
public enum AdvertStatus
{
    Unknown = 0,

    /// <summary>An advert of this placement is playing.</summary>
    Progress = 1,
    Disabled = 2,
    Offline = 3,

    /// <summary>An interval holds the placement back.</summary>
    Timeout = 4,

    /// <summary>A token pays for the reward, so no advert is shown.</summary>
    Instant = 5,
    Unready = 6,
    Ready = 7,
}
