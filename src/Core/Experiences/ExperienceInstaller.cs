namespace Core.Experiences;

public static class ExperienceInstaller
{
    public static void Install(Container project, ExperienceSelectionConfig? selectionConfig = null)
    {
        project.BindIfUnbound<IAttribution, NoAttribution>();
        project.Bind(selectionConfig ?? new());
        project.Bind<ExperienceResolver>().Eager();
        project.BindSetup<ExperienceSelector>();
    }
}
