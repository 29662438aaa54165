namespace Core.Items;

/// <summary>An item grows back otherwise than before.</summary>
public sealed class RechargeableEvent(RechargedPack pack) : Event(MODIFIED)
{
    public const string MODIFIED = "RechargeableEvent.MODIFIED";

    /// <summary>What changed.</summary>
    public RechargedPack Pack => pack;
}
