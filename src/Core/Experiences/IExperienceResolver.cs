namespace Core.Experiences;

public interface IExperienceResolver
{
    T? Resolve<T>(IExperienceKey<T> key);
}
