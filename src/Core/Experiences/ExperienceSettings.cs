namespace Core.Experiences;

/// <summary>Gives a module access to one key of the player's experience.</summary>
public abstract class ExperienceSettings<T>
{
    protected ExperienceSettings(IExperienceResolver resolver, IExperienceKey<T> key)
    {
        ArgumentNullException.ThrowIfNull(resolver);
        ArgumentNullException.ThrowIfNull(key);
        Resolver = resolver;
        Key = key;
        // Selecting the experience announces only the keys that have been resolved.
        resolver.Resolve(key);
    }

    public IExperienceResolver Resolver { get; }
    public IExperienceKey<T> Key { get; }

    /// <summary>The current value. Do not cache it: it can change while the game runs.</summary>
    public T? Value => Resolver.Resolve(Key);
}
