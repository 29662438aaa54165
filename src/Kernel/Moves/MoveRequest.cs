using Kernel.Processes;

namespace Kernel.Moves;

/// <summary>
/// Base class of move requests. The conveyor reuses its requests, so a process must copy the values it needs.
/// </summary>
public abstract class MoveRequest(LevelObjectType type) : ILevelObject
{
    public int ID => -1;
    public LevelObjectType ObjectType => type;
}
