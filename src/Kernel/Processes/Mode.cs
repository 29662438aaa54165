namespace Kernel.Processes;

/// <summary>A simulation reuses its processes, shows nothing and hands errors on to its caller.</summary>
public enum Mode
{
    Gameplay = 1,
    Simulate = 2,
}
