namespace Core.Experiences;

/// <summary>Which kind of campaign brought the player.</summary>
public enum AdvertTag
{
    ROAS,
    adROAS,
    hybridROAS,
    incent,
}

/// <summary>Identifies the advertising campaign that brought the player.</summary>
public interface IAttribution
{
    /// <summary>Returns the campaign's tag once it is known.</summary>
    Task<AdvertTag> GetAdvertTag();
}
