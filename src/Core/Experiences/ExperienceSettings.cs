namespace Core.Experiences;

/// <summary>Gives a module access to one key of the player's experience.</summary>
public abstract class ExperienceSettings<T>(IExperienceResolver resolver, IExperienceKey<T> key)
{
    /// <summary>The current value. Do not cache it: it can change while the game runs.</summary>
    public T? Value => resolver.Resolve(key);
}
