namespace Engine;

/// <summary>One service of a container, refined by chaining: <c>c.Bind&lt;Music&gt;().Eager()</c>.</summary>
public sealed class Binding
{
    internal Container Owner { get; }
    internal Type Type { get; }
    internal object? Instance { get; set; }
    internal bool IsGiven { get; set; }
    internal bool IsBeingMade { get; set; }
    internal bool IsServed { get; set; }
    internal bool IsEager { get; private set; }
    internal string? Name { get; private set; }
    internal Type? Consumer { get; private set; }
    internal Func<Container, object>? Make { get; private set; }

    internal Binding(Container owner, Type type)
    {
        Owner = owner;
        Type = type;
    }

    /// <summary>Made when the container starts, not when first wanted.</summary>
    public Binding Eager()
    {
        IsEager = true;
        return this;
    }

    /// <summary>Found only by those who ask for this name.</summary>
    public Binding Id(string id)
    {
        Name = id;
        return this;
    }

    /// <summary>Visible to one class alone, and to classes derived from it.</summary>
    public Binding OnlyFor<TConsumer>()
    {
        Consumer = typeof(TConsumer);
        return this;
    }

    /// <summary>Made by a function instead of the constructor; injected all the same.</summary>
    public Binding From(Func<Container, object> make)
    {
        Make = make;
        return this;
    }

    /// <summary>Handed out as it is: somebody else injects it, and ends it.</summary>
    public Binding AsIs()
    {
        IsServed = true;
        return this;
    }

    internal bool Serves(in Want want, Type? consumer) =>
        Name == want.Id && (Consumer == null || consumer != null && Consumer.IsAssignableFrom(consumer));
}
