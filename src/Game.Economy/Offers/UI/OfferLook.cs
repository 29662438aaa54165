using Engine.Graphics;
using Game.Art;
using Newtonsoft.Json;
using SkiaSharp;

namespace Game.Economy.Offers;

/// <summary>The texts, pictures and color with which the shared windows, widgets and cards show an offer.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class OfferLook : IOfferVisualComponent
{
    static readonly OfferLook Plain = new();

    /// <summary>The key of the offer's name.</summary>
    [JsonProperty("Title"), Names(typeof(LocalizationText))]
    public string Title { get; init; } = "offer.title";

    /// <summary>The key of a line below the name, or <c>null</c>.</summary>
    [JsonProperty("Description"), Names(typeof(LocalizationText))]
    public string? Description { get; init; }

    /// <summary>A picture that was registered with <see cref="OfferArt.AddHero"/>.</summary>
    [JsonProperty("Hero")]
    public string Hero { get; init; } = OfferArt.DefaultHero;

    [JsonProperty("Host")]
    public Critter? Host { get; init; }

    /// <summary>The color behind the hero, such as "#9B6BFF".</summary>
    [JsonProperty("Color")]
    public string? Color { get; init; }

    public Tone Tone => SKColor.TryParse(Color ?? "", out var color) ? Tone.Of((uint)color & 0xFFFFFF) : Toy.Lilac;

    /// <summary>The hero at the size of a window's.</summary>
    public Sprite? HeroSprite => OfferArt.Find(Hero);

    /// <summary>The hero at the size of a widget's emblem.</summary>
    public Sprite? EmblemSprite => OfferArt.Find(OfferArt.EmblemOf(Hero));

    public static OfferLook Of(OfferModel offer) => offer.Config.Visual.GetComponent<OfferLook>() ?? Plain;
}
