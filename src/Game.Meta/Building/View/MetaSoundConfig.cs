using Newtonsoft.Json;

namespace Game.Meta.Building;

[JsonObject(ItemRequired = Required.Always)]
sealed record MetaSoundConfig
{
    /// <summary>A block falls into the loader or lands in its cell.</summary>
    public required AudioReference BlockInject { get; init; }

    /// <summary>A block slides onto a slot.</summary>
    public required AudioReference BlockAdd { get; init; }
    public required AudioReference GridComplete { get; init; }
}
