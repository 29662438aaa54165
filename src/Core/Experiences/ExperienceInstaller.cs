namespace Core.Experiences;

public static class ExperienceInstaller
{
    public static void Install(Container project, ExperienceSelectionConfig? selectionConfig = null)
    {
        project.Bind(selectionConfig ?? new());
        project.Bind<ExperienceResolver>().Eager();
        project.BindSetup<ExperienceSelector>();
    }
}
