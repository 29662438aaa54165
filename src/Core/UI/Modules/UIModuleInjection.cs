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

/// <summary>A request to put a module into a slot. Requests with equal values are the same request.</summary>
public class UIModuleInjection(string key, string rootID, string instanceID, int order = 0)
    : IUIModuleInjection,
        IEquatable<UIModuleInjection>
{
    public string Key => key;
    public string RootID => rootID;
    public string InstanceID => instanceID;
    public int Order => order;

    public bool Equals(UIModuleInjection? other) =>
        other != null && (key, rootID, instanceID, order) == (other.Key, other.RootID, other.InstanceID, other.Order);

    public override bool Equals(object? other) => Equals(other as UIModuleInjection);

    public override int GetHashCode() => HashCode.Combine(key, rootID, instanceID, order);
}

/// <summary>Supplies the modules that a feature shows in a host.</summary>
public interface IInjectionProvider
{
    IEnumerable<IUIModuleInjection> GetInjections(string context);
}

/// <summary>A component that is initialized whenever its host is shown.</summary>
public interface IUIModuleInitializable
{
    Task Initialize(CancellationToken ct);
}
