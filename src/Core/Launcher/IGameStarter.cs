namespace Core.Launcher;

/// <summary>The steps of start-up that the game shell provides.</summary>
public interface IGameStarter
{
    /// <summary>Enters the initial state behind the loading screen.</summary>
    Task Enter(IScope? scope);

    /// <summary>Enters the first playable state.</summary>
    Task Start(IScope? scope);
}
