using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>An ingredient that can keep a part of a composed level closed until the part before it is solved.</summary>
interface IGate
{
    bool CanWaitFor(SketchContainer last) => true;

    /// <summary>Returns what closes a container until another one has left.</summary>
    /// <param name="last">Leaves when the part before is solved.</param>
    /// <param name="before">The number of containers in the parts before.</param>
    /// <param name="closed">How many containers wait for it.</param>
    SketchFeature WaitFor(SketchContainer last, int before, int closed);
}
