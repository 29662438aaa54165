namespace Core.Experiences;

public static class ExperienceInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind(project.Get<Content>().LoadOptionalConfig<ExperienceSelectionConfig>() ?? new());
        project.Bind<ExperienceResolver>().Eager();
        project.BindSetup<ExperienceSelector>();
    }
}
