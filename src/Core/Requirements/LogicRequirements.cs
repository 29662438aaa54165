using Newtonsoft.Json;

namespace Core.Requirements;

/// <summary>Met when all nested requirements are met.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class RequirementAND : IRequirement
{
    [JsonProperty("AND"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> AND { get; init; } = [];
}

/// <summary>Met when any nested requirement is met.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class RequirementOR : IRequirement
{
    [JsonProperty("OR"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> OR { get; init; } = [];
}

[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class RequirementNOT : IRequirement
{
    [JsonProperty("NOT")]
    public IRequirement? NOT { get; init; }
}

/// <summary>Never met. Disables whatever it guards.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class RequirementDISABLED : IRequirement;
