using Newtonsoft.Json;

namespace Game.Economy.Offers;

/// <summary>One way in which an offer appears, such as its window, a teaser or an entry of the shop.</summary>
public interface IOfferVisualComponent;

[JsonPolymorph]
public sealed class OfferVisual : RemoteConfig<OfferVisual>
{
    [JsonProperty("Components"), JsonConverter(typeof(JsonConverterPolymorphicList<IOfferVisualComponent>))]
    public IReadOnlyList<IOfferVisualComponent> Components { get; init; } = [];

    public T? GetComponent<T>()
        where T : class, IOfferVisualComponent => Components.OfType<T>().FirstOrDefault();

    public bool HasComponent<T>()
        where T : class, IOfferVisualComponent => GetComponent<T>() != null;
}

/// <summary>Gives an offer a widget and a window.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public class SimpleOfferVisual : IOfferVisualComponent
{
    /// <summary>The home screen's slot for offers.</summary>
    public const string DefaultRoot = "offers";

    /// <summary>Widgets with higher values come first.</summary>
    [JsonProperty("Priority")]
    public int Priority { get; init; }

    [JsonProperty("Widget")]
    public TemplateReference? Widget { get; init; }

    /// <summary>The condition for the widget.</summary>
    [JsonProperty("Requirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> Requirements { get; init; } = [];

    [JsonProperty("Window")]
    public TemplateReference? Window { get; init; }

    [JsonProperty("WindowRequirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> WindowRequirements { get; init; } = [];

    [JsonProperty("WindowLayer")]
    public UILayer WindowLayer { get; init; } = UILayer.UI;

    [JsonProperty("RootID")]
    public string RootID
    {
        get => string.IsNullOrEmpty(field) ? DefaultRoot : field;
        init;
    }
}

interface IOfferWindowFactory
{
    bool CanCreate(OfferModel offer);

    /// <param name="unchecked">Whether to ignore the visual's requirements.</param>
    OfferWindowModel? Create(OfferModel offer, bool @unchecked);
}

interface IOfferWidgetFactory
{
    bool CanCreate(OfferModel offer);

    /// <param name="unchecked">Whether to ignore the visual's requirements.</param>
    OfferWidgetModel? Create(OfferModel offer, bool @unchecked);
}

sealed class SimpleOfferFactory(RequirementChecker checker) : IOfferWidgetFactory, IOfferWindowFactory
{
    public bool CanCreate(OfferModel offer) => offer.Config.Visual.HasComponent<SimpleOfferVisual>();

    OfferWidgetModel? IOfferWidgetFactory.Create(OfferModel offer, bool @unchecked) =>
        offer.Config.Visual.GetComponent<SimpleOfferVisual>() is { } visual
        && visual.Widget.IsReferenceValid()
        && (@unchecked || checker.Check(visual.Requirements))
            ? new(offer, visual.Widget!.ToString(), visual.Priority, visual.RootID)
            : null;

    OfferWindowModel? IOfferWindowFactory.Create(OfferModel offer, bool @unchecked) =>
        offer.Config.Visual.GetComponent<SimpleOfferVisual>() is { } visual
        && visual.Window.IsReferenceValid()
        && (@unchecked || checker.Check(visual.WindowRequirements))
            ? new OfferWindowModel(offer, visual.Window!.ToString()).WithLayer(visual.WindowLayer)
            : null;
}
