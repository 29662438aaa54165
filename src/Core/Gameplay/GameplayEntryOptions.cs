namespace Core.Gameplay;

/// <summary>How a level is entered.</summary>
[Flags]
public enum GameplayEntryOptions
{
    None = 0,
    AllowInterstitial = 1,

    /// <summary>Another game mode may insert one of its levels first.</summary>
    AllowRedirect = 2,
    SeamlessTransition = 4,
}
