using Newtonsoft.Json;

namespace Game.Core;

/// <summary>Stores which one-time parts of the loss flow the player has seen.</summary>
[JsonPolymorph]
public sealed class CoreLoseProfile : ProfileRecord
{
    /// <summary>Whether a level was lost before, which uses up the free revive.</summary>
    [JsonProperty("LoseForFreeRevive")]
    public bool LoseForFreeRevive
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the arrow that points at the free revive was shown.</summary>
    [JsonProperty("TutorialArrowShown")]
    public bool TutorialArrowShown
    {
        get;
        set => Set(ref field, value);
    }
}
