namespace Kernel.Processes;

/// <summary>How a processor runs. A simulation reuses its processes, has no views and rethrows exceptions.</summary>
public enum Mode
{
    Gameplay = 1,
    Simulate = 2,
}
