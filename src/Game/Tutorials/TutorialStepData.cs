namespace Game.Tutorials;

/// <param name="Key">The resume point and analytics id. Renaming it skips the tutorial for players who stopped there.</param>
/// <param name="Passive">Whether the step is never saved as the resume point.</param>
public readonly record struct TutorialStepData(Func<CancellationToken, Task> Method, string Key, bool Passive = false);
