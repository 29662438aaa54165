namespace Core.Data;

/// <summary>A server that runs inside the game, at the address <c>builtin://</c> followed by its name.</summary>
public interface IService
{
    string Name { get; }

    /// <summary>Handles a request on the main loop. It must know the player only from the request.</summary>
    Reply Answer(Call call);
}
