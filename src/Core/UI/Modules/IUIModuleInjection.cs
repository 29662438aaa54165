namespace Core.UI;

/// <summary>A request to put a module into a slot of a host.</summary>
public interface IUIModuleInjection
{
    /// <summary>The module's template, usually its class name.</summary>
    string Key { get; }

    /// <summary>The id of the slot.</summary>
    string RootID { get; }

    /// <summary>Identifies the module in its slot. Reusing an id reinitializes that module.</summary>
    string InstanceID { get; }

    /// <summary>The position in the slot, lower first.</summary>
    int Order { get; }
}
