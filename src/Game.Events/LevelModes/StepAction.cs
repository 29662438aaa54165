namespace Game.Events.LevelModes;

/// <summary>Holds the action queue while a task runs.</summary>
sealed class StepAction(Func<Task> step) : QueueAction
{
    protected override Task Execute(CancellationToken ct) => step();
}
