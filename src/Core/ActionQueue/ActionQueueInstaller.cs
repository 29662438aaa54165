namespace Core.ActionQueue;

public static class ActionQueueInstaller
{
    public static void Install(Container project, ActionPriorityConfig priorities)
    {
        project.Bind(priorities, typeof(ActionPriorityConfig));
        project.Bind<ActionQueue>().Eager();
    }
}
