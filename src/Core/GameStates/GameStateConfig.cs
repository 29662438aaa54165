using System.Reflection;

namespace Core.GameStates;

/// <summary>What a state is made of.</summary>
/// <param name="StateName">The class name of the state.</param>
/// <param name="Scene">Names what <paramref name="Build"/> makes: states that share a scene may hand it on.</param>
/// <param name="Build">Makes the scene: the ground, the interface's layers, a level's view. It is bound under its own class.</param>
/// <param name="Install">Binds the services that live as long as the state.</param>
public sealed record GameStateConfig(string StateName, string Scene, Func<Element> Build, Action<Container> Install)
{
    public IReadOnlyList<AssetReference> AudioConfigs { get; init; } = [];

    /// <summary>States of the game without a configuration: they could never be entered. The program itself only starts the game.</summary>
    public static IEnumerable<string> Missing(IEnumerable<GameStateConfig> configs) =>
        ReflectionUtils
            .GetAllTypesOf<IConfiguredGameState>()
            .Where(type =>
                !type.IsAbstract
                && type.Assembly != Assembly.GetEntryAssembly()
                && configs.All(c => c.StateName != type.Name)
            )
            .Select(type => type.Name);
}

/// <summary>A state that finds its <see cref="GameStateConfig"/> by its class name.</summary>
interface IConfiguredGameState : IGameState;
