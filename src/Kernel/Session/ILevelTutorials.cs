namespace Kernel.Session;

/// <summary>The tutorials of the level's game state.</summary>
public interface ILevelTutorials
{
    /// <summary>Ends the tutorials of the previous level and creates those of the current one.</summary>
    void ReloadTutorials();

    /// <summary>Returns whether the level has a tutorial that keeps the pieces of events out of it.</summary>
    bool HasCreatedTutorials();
}
