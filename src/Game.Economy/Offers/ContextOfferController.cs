using Newtonsoft.Json;

namespace Game.Economy.Offers;

/// <summary>Marks a class that declares the names of offer contexts.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OfferContextAttribute : Attribute;

[JsonPolymorph]
public sealed class ContextOfferSettings : OfferSettings
{
    /// <summary>The contexts that the offer accepts.</summary>
    [JsonProperty("Context")]
    public IReadOnlyList<string> Context { get; init; } = [];

    [JsonProperty("Requirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> Requirements { get; init; } = [];

    public override Type ControllerType => typeof(ContextOfferController);
}

/// <summary>Produces an offer only when a feature asks for it. The offer lasts as long as its window.</summary>
public sealed class ContextOfferController(OfferConfig config, OfferParams parameters)
    : OfferController(config, parameters)
{
    public ContextOfferSettings Settings => GetSettings<ContextOfferSettings>();

    public override bool TryProduce(string context)
    {
        if (!CanProduce() || !Settings.Context.Contains(context) || !Checker.Check(Settings.Requirements))
            return false;
        ExecuteProduce(context);
        return true;
    }

    protected override void OnProduce(string source, bool initial)
    {
        if (Model is not { IsFulfill: false } model)
            return;
        if (initial)
            Present(model, source).Forget();
        else
            model.Fulfill(OfferStatus.Failure, source);
    }

    /// <summary>An offer whose window never opened, or was destroyed, would otherwise block its context.</summary>
    async Task Present(OfferModel model, string source)
    {
        ExecuteDisplay(source);
        await Loop.Until(() => !IsBusy && !model.Mutex);
        if (Model == model)
            model.Fulfill(OfferStatus.Failure, source);
    }
}
