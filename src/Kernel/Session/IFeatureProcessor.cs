using Kernel.Processes;

namespace Kernel.Session;

/// <summary>Applies moves to a level. Every change to a level in play goes through it.</summary>
public interface IFeatureProcessor
{
    /// <summary>Whether any move has been made since the level began.</summary>
    bool UserStarted { get; }

    /// <summary>Applies one move. Returns false, with nothing changed, if it cannot be made now.</summary>
    bool Process(ILevelObject request);
}
