namespace Kernel.Processes;

/// <summary>The target of a move: a level object or a request.</summary>
public interface ILevelObject
{
    int ID { get; }
    LevelObjectType ObjectType { get; }
}
