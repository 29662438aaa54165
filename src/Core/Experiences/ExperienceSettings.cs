namespace Core.Experiences;

/// <summary>What one module reads of the player's experience.</summary>
public abstract class ExperienceSettings<T>(IExperienceResolver resolver, IExperienceKey<T> key)
{
    /// <summary>To be read each time: it can change while the game runs.</summary>
    public T? Value => resolver.Resolve(key);
}
