using Newtonsoft.Json;

namespace Core.Triggers;

/// <summary>Says in a configuration when something shall happen: at a trigger, if all conditions hold then.</summary>
public sealed class TriggerData
{
    /// <summary>The trigger's id.</summary>
    [JsonProperty("Trigger")]
    public string Trigger { get; init; } = "";

    [JsonProperty("Requirements"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> Requirements { get; init; } = [];
}
