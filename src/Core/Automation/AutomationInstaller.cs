namespace Core.Automation;

public static class AutomationInstaller
{
    public static void Install(Container project)
    {
        if (!Constants.Admin) return;
        foreach (var type in ReflectionUtils.GetAllTypesOf<IAutomationEnvironmentParameterizer>())
            if (!type.IsAbstract) project.Bind(type).OnlyFor<AutomationEnvironment>();
        project.Bind<AutomationEnvironment>().Eager();
    }
}
