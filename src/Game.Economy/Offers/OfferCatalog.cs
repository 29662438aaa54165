using Newtonsoft.Json;

namespace Game.Economy.Offers;

/// <summary>The offers that belong to no campaign. Each is a file in the folder "offers".</summary>
public sealed class OfferCatalog(Content content)
{
    readonly Lock _reading = new();

    /// <summary>The names of the files, in order of registration. Read from the configuration unless set.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public IReadOnlyList<string> Names
    {
        get => field ??= content.LoadOptionalConfig<List<string>>(nameof(OfferCatalog)) ?? [];
        set;
    }

    /// <summary>
    /// The offers that could be read. A damaged one is logged and left out. The first call reads them, on any thread.
    /// </summary>
    public IReadOnlyList<OfferConfig> Offers
    {
        get
        {
            lock (_reading)
                return field ??= [.. Names.Select(Load).OfType<OfferConfig>()];
        }
    }

    /// <summary>Reads a configuration of the class that its "__type" names, or else a plain one.</summary>
    public static OfferConfig Parse(string text)
    {
        var node = Json.Parse(text);
        node[JsonPolymorph.Member] ??= nameof(OfferConfig);
        return JsonPolymorph.Deserialize<OfferConfig>(node, JsonSerializer.Create(Json.CONTENT))
            ?? throw new InvalidDataException($"{node[JsonPolymorph.Member]} is not a kind of offer");
    }

    OfferConfig? Load(string name)
    {
        try
        {
            return ContentExtensions.ReadConfig(content.PathOf($"offers/{name}.json"), Parse);
        }
        catch (InvalidDataException ex)
        {
            Log.Error($"[Offer] {name} is left out. {ex.Reason()}");
            return null;
        }
    }
}

/// <summary>The offers of the catalogue that an experience switches off.</summary>
[JsonPolymorph]
public sealed class OfferAvailabilityConfig : RemoteConfig<OfferAvailabilityConfig>
{
    [JsonProperty("DisabledOffers")]
    public IReadOnlyList<OfferReference>? DisabledOffers { get; init; }

    public bool IsEnabled(OfferReference reference) => DisabledOffers?.Contains(reference) != true;
}

public sealed class OfferAvailabilityExperienceKey() : ExperienceKey<OfferAvailabilityConfig>(KEY)
{
    public const string KEY = "offer_availability";

    public static OfferAvailabilityExperienceKey Instance { get; } = new();
}

[JsonPolymorph]
public sealed class OfferAvailabilityExperienceConfig(OfferAvailabilityConfig config)
    : ConfigExperience<OfferAvailabilityConfig>(OfferAvailabilityExperienceKey.Instance, config);

public sealed class OfferAvailabilityExperienceSettings(IExperienceResolver resolver)
    : ExperienceSettings<OfferAvailabilityConfig>(resolver, OfferAvailabilityExperienceKey.Instance)
{
    public bool IsEnabled(OfferReference reference) => Value?.IsEnabled(reference) ?? true;
}
