namespace Core.Experiences;

/// <inheritdoc cref="IExperienceKey{T}"/>
public abstract class ExperienceKey<T>(string id, T? defaultValue = default) : IExperienceKey<T>
{
    public string ID => id;
    public T? DefaultValue => defaultValue;
}
