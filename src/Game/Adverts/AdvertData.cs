namespace Game.Adverts;

/// <summary>An error of the mediation service.</summary>
public sealed record AdvertError(int Code, string? Message);

/// <summary>What the provider reports about one load or one showing.</summary>
public readonly record struct AdvertData(AdvertType Type, string? UnitID, string? UnitName)
{
    /// <summary>The placement's ID as the mediation service reports it.</summary>
    public string? Placement { get; init; }
    public string? Network { get; init; }
    public string? Creative { get; init; }
    public string? ReviewCreativeId { get; init; }
    public string? Format { get; init; }
    public double Revenue { get; init; }

    /// <summary>The milliseconds from the display request to the end of the watch.</summary>
    public int Watchtime { get; init; }
    public AdvertStatus Status { get; init; }
    public AdvertResult Result { get; init; }
    public AdvertError? Error { get; init; }

    public override string ToString() =>
        $"[{Type} ({UnitID})] {Network} ({Creative}) - {Placement} {Status} {Result} "
        + (Error == null ? "" : $"{Error.Code}:{Error.Message}");
}
