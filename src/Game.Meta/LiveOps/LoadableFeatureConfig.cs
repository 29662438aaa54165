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

/// <inheritdoc/>
/// <typeparam name="TProfile">The family's saved records.</typeparam>
/// <typeparam name="TRecord">The record of one campaign.</typeparam>
public abstract class LoadableFeatureConfig<TProfile, TRecord> : LoadableFeatureConfig
    where TProfile : LCProfile<TRecord>
    where TRecord : LoadableFeatureRecord
{
    public sealed override Type ProfileType => typeof(TProfile);
    public sealed override Type RecordType => typeof(TRecord);
}
