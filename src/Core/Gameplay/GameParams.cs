namespace Core.Gameplay;

/// <summary>A request to play a level. Each attempt has its own ID.</summary>
public class GameParams(int levelId, string source)
{
    public const string SEAMLESS_TRANSITION_SOURCE = "seamless_transition";

    public string GameID { get; } = PayloadGenerator.Generate();
    public int LevelId => levelId;
    public int SeedIndex { get; set; } = -1;

    /// <summary>Why the level is entered.</summary>
    public string Source { get; set; } = source;

    /// <summary>Whether to skip the loading screen and keep the scene and music.</summary>
    public bool SeamlessTransition { get; set; }

    public virtual bool IsEmpty => LevelId == -1;

    public GameParams Clone(string source) => new(LevelId, source) { SeamlessTransition = SeamlessTransition };
}
