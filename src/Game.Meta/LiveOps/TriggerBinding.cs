namespace Game.Meta.LiveOps;

static class TriggerBinding
{
    /// <summary>Binds an action to each trigger. It runs if that trigger's own requirements pass.</summary>
    public static void Bind(
        this TriggerManager triggers,
        IEnumerable<TriggerData> entries,
        object target,
        RequirementChecker checker,
        Action action
    )
    {
        foreach (var entry in entries)
            triggers.Bind(entry.Trigger, target, () =>
            {
                if (checker.Check(entry.Requirements))
                    action();
            });
    }

    public static void Unbind(this TriggerManager triggers, IReadOnlyList<TriggerData> entries, object target)
    {
        foreach (var entry in entries)
            triggers.Unbind(entry.Trigger, target);
    }
}
