namespace Game.Tutorials;

/// <summary>What other features need to know about the tutorials.</summary>
public interface ITutorialProgress
{
    /// <summary>The requirements of all tutorials that have a script and are not completed.</summary>
    IEnumerable<IRequirement> PendingRequirements { get; }

    /// <summary>Whether the last of the opening tutorials is completed.</summary>
    bool IsOpeningCompleted { get; }

    /// <summary>Marks the opening tutorials as completed.</summary>
    void CompleteOpening();
}

/// <summary>Points at a control with the tutorials' arrow.</summary>
interface ITutorialArrows
{
    /// <summary>Shows the arrow until the result is disposed.</summary>
    /// <param name="rotation">In degrees.</param>
    IDisposable Show(SceneObject target, float rotation);
}
