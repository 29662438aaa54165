namespace Core.Launcher;

/// <summary>What the game shell does for the start.</summary>
public interface IGameStarter
{
    /// <summary>Into the empty state behind the first screen.</summary>
    Task Enter(IScope? scope);

    /// <summary>Into the first real state.</summary>
    Task Start(IScope? scope);
}
