namespace Core.Gameplay;

/// <summary>Ends a level: what the player sees and gets then, and where the way leads on.</summary>
public interface IGameplayWinLoseManager
{
    /// <summary>The level is loaded; from here on its state is followed.</summary>
    Task Initialize();

    /// <summary>The player leaves the level.</summary>
    Task Exit(string source);

    /// <summary>The player begins it again.</summary>
    Task Retry(string source);

    /// <summary>Won at once, whatever the level says.</summary>
    Task Win(string source);
    Task Lose(string source);

    /// <summary>The level is taken down.</summary>
    void OnExit();
}
