using Newtonsoft.Json;

namespace Game.Core;

/// <summary>What the player has seen of losing.</summary>
[JsonPolymorph]
public sealed class CoreLoseProfile : ProfileRecord
{
    [JsonProperty("LoseForFreeRevive")]
    bool _loseForFreeRevive;

    [JsonProperty("TutorialArrowShown")]
    bool _tutorialArrowShown;

    /// <summary>A level was lost before: the free revive is used up.</summary>
    public bool LoseForFreeRevive
    {
        get => _loseForFreeRevive;
        set => Set(ref _loseForFreeRevive, value);
    }

    /// <summary>The arrow that points at it was shown.</summary>
    public bool TutorialArrowShown
    {
        get => _tutorialArrowShown;
        set => Set(ref _tutorialArrowShown, value);
    }
}
