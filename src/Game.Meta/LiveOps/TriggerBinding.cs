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
    ) => triggers.Bind(entries, target, entry =>
        {
            if (checker.Check(entry.Requirements))
                action();
        });
}
