namespace Core.GameStates;

public interface IGameStateHolder
{
    /// <summary>Those of the present state.</summary>
    IGameStateParams? Params { get; }

    /// <summary>The class of the state that was left last.</summary>
    Type? PrevState { get; }
    Type? CurrState { get; }
}

/// <summary>Where the game is, and what a switch that runs wants to keep.</summary>
public sealed class GameStateHolder : IGameStateHolder
{
    public IGameStateParams? Params { get; internal set; }
    public Type? PrevState { get; internal set; }
    public Type? CurrState { get; internal set; }

    public bool RetainAudio { get; internal set; }
    public bool RetainScene { get; internal set; }

    /// <summary>The scene that stands.</summary>
    public string? SceneAssetGUID { get; internal set; }
    internal Element? Scene { get; set; }
}
