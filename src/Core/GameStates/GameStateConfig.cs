using Engine.Graphics;

namespace Core.GameStates;

/// <summary>Describes the scene and services of a game state.</summary>
/// <param name="StateName">The class name of the state.</param>
/// <param name="Scene">The scene's name. States with the same name can retain the scene across a switch.</param>
/// <param name="Build">Creates the scene's root element, which is bound under its own class.</param>
/// <param name="Install">Binds the services that live as long as the state.</param>
public sealed record GameStateConfig(
    string StateName,
    string Scene,
    Func<Element> Build,
    Action<DependencyContainer> Install
)
{
    public IReadOnlyList<AssetReference> AudioConfigs { get; init; } = [];

    /// <summary>The canvas design while the state is active.</summary>
    public CanvasDesign Design { get; init; } = CanvasDesign.Page;

    /// <summary>The HUD's template, if it differs from the state's HUD class.</summary>
    public string? HUDTemplate { get; init; }

    /// <summary>Returns the names of states that have no configuration, apart from the private ones of tests.</summary>
    public static IEnumerable<string> Missing(IEnumerable<GameStateConfig> configs) =>
        ReflectionUtils
            .GetAllTypesOf<IConfiguredGameState>()
            .Where(type => !type.IsAbstract && !type.IsNestedPrivate && configs.All(c => c.StateName != type.Name))
            .Select(type => type.Name);
}

/// <summary>Bind one in the project to add services to every game state.</summary>
/// <param name="Install">Receives the state's container and class.</param>
public sealed record StateServices(Action<DependencyContainer, Type> Install);

/// <summary>A state that finds its <see cref="GameStateConfig"/> by its class name.</summary>
interface IConfiguredGameState : IGameState;
