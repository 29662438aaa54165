namespace Game.Ports;

/// <summary>What levels need to know about the global battle pass.</summary>
public interface IBattlepassGlobalManager
{
    /// <summary>Whether the player owns the basic pass.</summary>
    bool IsPartlyActivated { get; }

    /// <summary>Whether the player owns the full pass, which makes each booster free once in a level.</summary>
    bool IsFullActivated { get; }
}
