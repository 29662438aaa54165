namespace Core.Setup;

/// <summary>Raised when a service's set-up has ended.</summary>
public sealed class SetupEvent(string type, IReadOnlyList<SetupID> setupIDs) : Event(type)
{
    public const string SUCCESS = "SetupEvent.SUCCESS";
    public const string FAILURE = "SetupEvent.FAILURE";

    public IReadOnlyList<SetupID> SetupIDs => setupIDs;
}
