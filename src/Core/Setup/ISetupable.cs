namespace Core.Setup;

/// <summary>A service that has to prepare before others may use it. Its class carries a <see cref="SetupAttribute"/>.</summary>
public interface ISetupable
{
    /// <summary>False when it failed. May end on any thread.</summary>
    Task<bool> Setup();
}

/// <summary>A service that can do without its preparation, if the player would rather go on than try again.</summary>
public interface ISetupDefaults : ISetupable
{
    void UseDefaults();
}

[AttributeUsage(AttributeTargets.Class)]
public sealed class SetupAttribute : Attribute
{
    public SetupID[] Grant { get; set; } = [];

    /// <summary>All of these must be granted first.</summary>
    public SetupID[] Dependency { get; set; } = [];
}
