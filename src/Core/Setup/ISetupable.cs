namespace Core.Setup;

/// <summary>A service that must be set up before use. Its class needs a <see cref="SetupAttribute"/>.</summary>
public interface ISetupable
{
    /// <summary>Sets up the service and returns whether it succeeded. May complete on any thread.</summary>
    Task<bool> Setup();
}

/// <summary>A service that can use defaults if its set-up fails and the player chooses to continue.</summary>
public interface ISetupDefaults : ISetupable
{
    void UseDefaults();
}
