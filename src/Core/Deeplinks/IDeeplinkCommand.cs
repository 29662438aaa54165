namespace Core.Deeplinks;

/// <summary>What a link asks the game to do. Mark the class [JsonPolymorph]; its members are untrusted input.</summary>
public interface IDeeplinkCommand
{
    /// <summary>0 for a command that runs every time; any other id runs once per profile.</summary>
    int ID { get; }

    /// <summary>The <see cref="IDeeplinkExecutor"/> class that carries the command out.</summary>
    Type Executor { get; }
}

/// <summary>Carries out one kind of command. It is created and injected on first use and needs no binding.</summary>
public interface IDeeplinkExecutor
{
    /// <summary>Returns whether the command was carried out; false for a command of another class.</summary>
    /// <param name="isCold">Whether the link started the game, which is then still loading.</param>
    Task<bool> Execute(IDeeplinkCommand command, bool isCold);

    /// <summary>Returns a sample link for the admin panel, or <c>null</c>.</summary>
    string? Generate();
}

public static class DeeplinkEventSignal
{
    /// <summary>Raised after each link, whether or not it was accepted, and once for a start without a link.</summary>
    public const string PROCESSED = "DeeplinkEventSignal.PROCESSED";
}
