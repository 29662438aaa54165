namespace Game.Meta.LiveOps;

public enum LiveEventStatus
{
    Unknown,

    /// <summary>Started but not yet active. Only tournaments use it.</summary>
    Initial,
    Active,

    /// <summary>Over, with a result that has not been settled.</summary>
    Result,
    Fulfill,
}
