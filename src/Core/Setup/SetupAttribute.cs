namespace Core.Setup;

[AttributeUsage(AttributeTargets.Class)]
public sealed class SetupAttribute : Attribute
{
    public SetupID[] Grant { get; set; } = [];

    /// <summary>The ids that must be granted before this service is set up.</summary>
    public SetupID[] Dependency { get; set; } = [];
}
