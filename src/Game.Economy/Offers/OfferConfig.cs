using System.Runtime.Serialization;
using Game.Runs;
using Newtonsoft.Json;

namespace Game.Economy.Offers;

public sealed class OfferReference(string? guid) : AssetReference<OfferConfig>(guid);

/// <summary>Defines an offer. Its timing, settings, balance and visual can each be replaced from the manifest.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public class OfferConfig
{
    [JsonProperty("Timing"), JsonConverter(typeof(JsonConverterPolymorphic<OfferTiming>))]
    readonly OfferTiming _timing = new EndlessOfferTiming();

    [JsonProperty("Settings", Required = Required.Always)]
    [JsonConverter(typeof(JsonConverterPolymorphic<OfferSettings>))]
    readonly OfferSettings _settings = null!;

    [JsonProperty("Balance", Required = Required.Always), JsonConverter(typeof(JsonConverterPolymorphic<OfferBalance>))]
    readonly OfferBalance _balance = null!;

    [JsonProperty("Visual"), JsonConverter(typeof(JsonConverterPolymorphic<OfferVisual>))]
    readonly OfferVisual _visual = new();

    /// <summary>The name in remote keys, logs and analytics.</summary>
    [JsonProperty("Name", Required = Required.Always)]
    public string Name { get; init; } = "";

    /// <summary>Identifies the offer in saved games and requirements. Defaults to the name.</summary>
    [JsonProperty("Reference")]
    public OfferReference Reference
    {
        get => field ??= new(Name);
        init;
    }

    [JsonProperty("Retention")]
    public RunRetention Retention { get; init; } = RunRetention.KeepD30;

    [JsonProperty("RewardScreen"), JsonConverter(typeof(JsonConverterPolymorphic<OfferRewardScreen>))]
    public OfferRewardScreen? RewardScreen { get; init; }

    public OfferTiming Timing => _timing.Get();
    public OfferSettings Settings => _settings.Get();
    public OfferBalance Balance => _balance.Get();
    public OfferVisual Visual => _visual.Get();

    public virtual Type ModelType => typeof(OfferModel);

    /// <summary>Defines the parameters also of offers that do not run, which nothing asks for.</summary>
    [OnDeserialized]
    void DefineRemoteKeys(StreamingContext context)
    {
        if (Constants.Admin)
            foreach (var part in (string[])["timing", "settings", "balance", "visual"])
                ContentNames.Define(typeof(HashObject), RemoteKey(part));
    }

    /// <summary>Returns the manifest parameter that replaces a part, such as "timing".</summary>
    public string RemoteKey(string part) => $"offer_{Name}_{part}";

    /// <summary>Stages the server's values and returns whether any differs from the applied one.</summary>
    public bool Alter(OfferTiming? timing, OfferSettings? settings, OfferBalance? balance, OfferVisual? visual)
    {
        _timing.Set(timing);
        _settings.Set(settings);
        _balance.Set(balance);
        _visual.Set(visual);
        return _timing.Pending || _settings.Pending || _balance.Pending || _visual.Pending;
    }

    public void Apply()
    {
        _timing.Apply();
        _settings.Apply();
        _balance.Apply();
        _visual.Apply();
    }

    public void SerializeTiming() => Copy(Timing, "timing");

    public void SerializeSettings() => Copy(Settings, "settings");

    public void SerializeBalance() => Copy(Balance, "balance");

    public void SerializeVisual() => Copy(Visual, "visual");

    void Copy<T>(T value, string part)
        where T : notnull =>
        JsonPolymorph
            .Serialize(value, JsonSerializer.Create(Json.SETTINGS))
            .SerializeToClipboard(RemoteKey(part), Formatting.Indented);
}

/// <summary>Decides when an offer is produced and shown.</summary>
public abstract class OfferSettings : RemoteConfig<OfferSettings>
{
    /// <summary>Lower values are asked first for a context.</summary>
    [JsonProperty("Priority")]
    public int Priority { get; init; }

    /// <summary>Whether the shop opens when the player closes an offer that was shown in its place.</summary>
    [JsonProperty("ReopenBankOnClose")]
    public bool ReopenBankOnClose { get; init; }

    public abstract Type ControllerType { get; }
}

/// <summary>The parameters of an offer that belongs to a campaign.</summary>
public interface ILiveopsOfferParams
{
    string Campaign { get; }
    long Countdown { get; }
}

/// <summary>Chooses the window that shows a bought reward.</summary>
public abstract class OfferRewardScreen : RemoteConfig<OfferRewardScreen>
{
    public abstract RewardScreenModel? GetModel(RewardModel reward);
}

[JsonPolymorph]
public class SimpleOfferRewardScreen : OfferRewardScreen
{
    /// <summary>The window of offers that configure none.</summary>
    public static SimpleOfferRewardScreen Default { get; } = new();

    [JsonProperty("_header"), Names(typeof(LocalizationText))]
    public string Header { get; init; } = "rewardScreen.purchase.header";

    [JsonProperty("_description"), Names(typeof(LocalizationText))]
    public string Description { get; init; } = "rewardScreen.purchase.description";

    [JsonProperty("_footer"), Names(typeof(LocalizationText))]
    public string Footer { get; init; } = RewardScreenModel.DefaultFooter;

    public override RewardScreenModel GetModel(RewardModel reward) =>
        new(reward.Rewards, template: nameof(RewardScreen))
        {
            Header = Header,
            Notice = Description,
            Footer = Footer,
        };
}
