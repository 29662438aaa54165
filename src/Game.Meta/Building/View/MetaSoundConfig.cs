namespace Game.Meta.Building;

sealed record MetaSoundConfig
{
    /// <summary>A block falls into the loader or lands in its cell.</summary>
    public AudioReference BlockInject { get; init; } = new("sounds/brick");

    /// <summary>A block slides onto a slot.</summary>
    public AudioReference BlockAdd { get; init; } = new("sounds/ride");
    public AudioReference GridComplete { get; init; } = new("sounds/built");
}
