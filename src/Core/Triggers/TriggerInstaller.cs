namespace Core.Triggers;

public static class TriggerInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindAll<Trigger>();
        project.Bind<TriggerManager>().Eager();
    }
}
