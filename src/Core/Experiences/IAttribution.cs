namespace Core.Experiences;

/// <summary>Which kind of campaign brought the player.</summary>
public enum AdvertTag
{
    ROAS,
    adROAS,
    hybridROAS,
    incent,
}

/// <summary>Knows the campaign that brought the player.</summary>
public interface IAttribution
{
    /// <summary>Waits until it is known.</summary>
    Task<AdvertTag> GetAdvertTag();
}

/// <summary>Players on a desktop come by themselves.</summary>
public sealed class NoAttribution : IAttribution
{
    public Task<AdvertTag> GetAdvertTag() => Task.FromResult(AdvertTag.hybridROAS);
}
