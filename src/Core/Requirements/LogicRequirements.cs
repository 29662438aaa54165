using Newtonsoft.Json;

namespace Core.Requirements;

/// <summary>All of them hold.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class RequirementAND : IRequirement
{
    [JsonProperty("AND"), JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
    public IReadOnlyList<IRequirement> AND { get; init; } = [];
}

/// <summary>One of them holds.</summary>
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

/// <summary>Never holds: switches off what it stands at.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
public sealed class RequirementDISABLED : IRequirement;
