using Newtonsoft.Json;

namespace Core.Analytics;

/// <summary>The advertising campaign that brought the player, and the device's attribution ids.</summary>
[JsonPolymorph]
public sealed class AdjustProfile : ProfileRecord, IProfileParameterProvider
{
    /// <summary>The network of a player who was not brought by an advert.</summary>
    public const string ORGANIC = "Organic";

    /// <summary>The campaign of a player who was not brought by an advert.</summary>
    public const string NO_CAMPAIGN = "None";

    [JsonProperty("AdjustID")]
    public string? AdjustID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("AdvertID")]
    public string? AdvertID
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Network")]
    public string? Network
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The campaign's name, or <c>null</c> until the attribution is known.</summary>
    [JsonProperty("Campaign")]
    public string? Campaign
    {
        get;
        set => Set(ref field, value);
    }

    public IEnumerable<(string Name, object? Value)> Parameters =>
        [
            ("adjust_network", Network),
            ("adjust_campaign", Campaign),
            ("advert_tag", AdvertTags.ParseAdvertTag(Campaign).ToString()),
        ];
}

/// <summary>Derives the kind of an advertising campaign from its name.</summary>
public static class AdvertTags
{
    static readonly (string Text, AdvertTag Tag)[] ALIASES = [("zedivevovo", AdvertTag.incent)];

    /// <summary>Returns the first tag found between underscores, then the first alias, else hybridROAS.</summary>
    public static AdvertTag ParseAdvertTag(string? value)
    {
        var markers = Enum.GetValues<AdvertTag>().Select(tag => ($"_{tag}_", tag)).Concat(ALIASES);
        foreach (var (text, tag) in markers)
            if (value?.Contains(text, StringComparison.OrdinalIgnoreCase) == true)
                return tag;
        return AdvertTag.hybridROAS;
    }
}
