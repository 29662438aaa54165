namespace Core.ActionQueue;

public static class ActionQueueInstaller
{
    public static void Install(DependencyContainer project, ActionPriorityConfig priorities)
    {
        project.Bind(priorities, typeof(ActionPriorityConfig));
        project.Bind<ActionQueue>().Eager();
    }
}
