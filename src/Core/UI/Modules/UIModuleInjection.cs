namespace Core.UI;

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

/// <summary>A component that is initialized whenever its host is shown.</summary>
public interface IUIModuleInitializable
{
    Task Initialize(CancellationToken ct);
}
