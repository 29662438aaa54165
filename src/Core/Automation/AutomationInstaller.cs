namespace Core.Automation;

public static class AutomationInstaller
{
    public static void Install(DependencyContainer project)
    {
        if (!Constants.Admin)
            return;
        project.BindAll<IAutomationEnvironmentParameterizer>();
        project.Bind<AutomationEnvironment>().Eager();
    }
}
