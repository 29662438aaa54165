using Kernel.Processes;

namespace Kernel.Moves;

/// <summary>
/// Asks for a move. The conveyor uses its requests again and again, so a process copies what it needs of them.
/// </summary>
public abstract class MoveRequest(LevelObjectType type) : ILevelObject
{
    public int ID => -1;
    public LevelObjectType ObjectType => type;
}

/// <summary>Asks for what a booster does. That may save a level that is already lost.</summary>
public abstract class HelperObjectModel(LevelObjectType type) : MoveRequest(type);
