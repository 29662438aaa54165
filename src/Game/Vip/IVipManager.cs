namespace Game.Vip;

/// <summary>The player's VIP status. Inject it as optional.</summary>
public interface IVipManager
{
    bool IsActive { get; }

    /// <summary>Whether the status includes one free use of each booster per level.</summary>
    bool IsPremium { get; }
}

public sealed class VipStatusEvent(string type = VipStatusEvent.UPDATED) : Event(type)
{
    public const string UPDATED = "VipStatusEvent.UPDATED";
}
