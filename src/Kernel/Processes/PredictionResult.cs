namespace Kernel.Processes;

/// <summary>What a move would do to the objects that take part in it.</summary>
[Flags]
public enum PredictionResult
{
    InvalidOperation = 0,
    TargetWillTake = 1,
    TargetWillRemoved = 2,
    TargetWillChanged = 4,
    CurrentWillRemoved = 8,
    CurrentWillChanged = 16,
    DestroyerActivation = 32,
    Mirror = 64,
    UpDownActivation = 128,
}
