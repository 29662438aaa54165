namespace Game.Meta.LiveOps;

/// <summary>The steps of a run that are raised as events, such as "DiggerEvent.ACTIVATED".</summary>
[Flags]
public enum Signals
{
    None = 0,
    Instanced = 1,
    Initiated = 2,

    /// <summary>The start was requested, or the run became active: whichever came first.</summary>
    Activated = 4,
    Completed = 8,
    Concluded = 16,

    /// <summary>The run was cut short by the disposal of its campaign.</summary>
    Destroyed = 32,
    Default = Instanced | Activated | Completed | Concluded | Destroyed,
}
