namespace Core.Gameplay;

/// <summary>A request to play a level. Every attempt carries an id of its own.</summary>
public class GameParams(int levelId, string source)
{
    public const string SEAMLESS_TRANSITION_SOURCE = "seamless_transition";

    public string GameID { get; } = PayloadGenerator.Generate();
    public int LevelId => levelId;
    public int SeedIndex { get; set; } = -1;

    /// <summary>Why the level is entered.</summary>
    public string Source { get; set; } = source;

    /// <summary>Without a loading screen: scene and music go on.</summary>
    public bool SeamlessTransition { get; set; }

    public virtual bool IsEmpty => LevelId == -1;

    public GameParams Clone(string source) => new(LevelId, source) { SeamlessTransition = SeamlessTransition };
}
