namespace Core.GameStates;

/// <summary>Holds the current game state and what the running switch retains.</summary>
public sealed class GameStateHolder : IGameStateHolder
{
    public IGameStateParams? Params { get; internal set; }
    public Type? PrevState { get; internal set; }
    public Type? CurrState { get; internal set; }

    public bool RetainAudio { get; internal set; }
    public bool RetainScene { get; internal set; }

    /// <summary>The name of the current scene.</summary>
    public string? SceneAssetGUID { get; internal set; }

    /// <summary>The container of the current or last state.</summary>
    public DependencyContainer? Services { get; internal set; }

    internal Element? Scene { get; set; }
}
