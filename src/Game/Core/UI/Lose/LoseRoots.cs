namespace Game.Core.UI;

/// <summary>The slots of the lose window. The first three are also the contexts asked of injection providers.</summary>
public static class LoseRoots
{
    public const string Modules = "LoseScreen";
    public const string State = "LoseScreenState";
    public const string ForceRetry = "LoseScreenForceRetry";
    public const string Bottom = "core.lose_screen.bottom";
}
