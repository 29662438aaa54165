namespace Kernel.Processes;

/// <summary>How a processor runs. A simulation reuses its processes, has no views and rethrows exceptions.</summary>
[Flags]
public enum Mode
{
    Gameplay = 1,
    Simulate = 2,
}
