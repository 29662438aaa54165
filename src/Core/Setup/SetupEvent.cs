namespace Core.Setup;

/// <summary>A service has ended its preparation.</summary>
public sealed class SetupEvent(string type, IReadOnlyList<SetupID> setupIDs) : Event(type)
{
    public const string SUCCESS = "SetupEvent.SUCCESS";
    public const string FAILURE = "SetupEvent.FAILURE";

    public IReadOnlyList<SetupID> SetupIDs => setupIDs;
}
