using Game.Economy.Offers;
using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Meta.LiveOps;

/// <summary>The configuration of a loadable campaign that runs a feature.</summary>
public abstract class LoadableFeatureConfig : LCConfig
{
    public abstract FeatureConfig? Feature { get; }

    /// <summary>An offer that is registered for as long as the feature is. Buying it does not end the campaign.</summary>
    [JsonProperty("OfferConfig"), JsonConverter(typeof(JsonConverterPolymorphic<OfferConfig>))]
    public OfferConfig? OfferConfig { get; init; }

    public override Type ModelType => typeof(LoadableFeatureModel);
}
