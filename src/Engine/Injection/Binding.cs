namespace Engine;

/// <summary>A service registration, configured by chaining: <c>c.Bind&lt;Music&gt;().Eager()</c>.</summary>
public sealed class Binding
{
    internal DependencyContainer Owner { get; }
    internal Type Type { get; }
    internal object? Instance { get; set; }
    internal bool IsGiven { get; set; }
    internal bool IsConstructing { get; set; }
    internal bool IsInjected { get; set; }
    internal bool IsEager { get; private set; }
    internal string? Name { get; private set; }
    internal Type? Consumer { get; private set; }
    internal Func<DependencyContainer, object>? Factory { get; private set; }

    internal Binding(DependencyContainer owner, Type type)
    {
        Owner = owner;
        Type = type;
    }

    /// <summary>Creates the service when the container starts instead of on first use.</summary>
    public Binding Eager()
    {
        IsEager = true;
        return this;
    }

    /// <summary>Restricts the binding to requests with this ID.</summary>
    public Binding Id(string id)
    {
        Name = id;
        return this;
    }

    /// <summary>Restricts the binding to one consumer class and its subclasses.</summary>
    public Binding OnlyFor<TConsumer>()
    {
        Consumer = typeof(TConsumer);
        return this;
    }

    /// <summary>Creates the service with a factory instead of its constructor. It is still injected.</summary>
    public Binding From(Func<DependencyContainer, object> make)
    {
        Factory = make;
        return this;
    }

    /// <summary>Prevents the container from injecting or disposing the instance.</summary>
    public Binding AsIs()
    {
        IsInjected = true;
        return this;
    }

    internal bool Matches(in Dependency dependency, Type? consumer) =>
        Name == dependency.Id && (Consumer == null || consumer != null && Consumer.IsAssignableFrom(consumer));
}
