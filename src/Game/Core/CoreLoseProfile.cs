using Newtonsoft.Json;

namespace Game.Core;

/// <summary>Stores which one-time parts of the loss flow the player has seen.</summary>
[JsonPolymorph]
public sealed class CoreLoseProfile : ProfileRecord
{
    [JsonProperty("LoseForFreeRevive")]
    bool _loseForFreeRevive;

    [JsonProperty("TutorialArrowShown")]
    bool _tutorialArrowShown;

    /// <summary>Whether a level was lost before, which uses up the free revive.</summary>
    public bool LoseForFreeRevive
    {
        get => _loseForFreeRevive;
        set => Set(ref _loseForFreeRevive, value);
    }

    /// <summary>Whether the arrow that points at the free revive was shown.</summary>
    public bool TutorialArrowShown
    {
        get => _tutorialArrowShown;
        set => Set(ref _tutorialArrowShown, value);
    }
}
