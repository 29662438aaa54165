namespace Core.Triggers;

public static class TriggerInstaller
{
    public static void Install(Container project)
    {
        project.BindAll<Trigger>();
        project.Bind<TriggerManager>().Eager();
    }
}
