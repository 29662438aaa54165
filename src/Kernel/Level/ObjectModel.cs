using Kernel.Animations;
using Kernel.Processes;

namespace Kernel.Level;

/// <summary>Base class of the objects of a level.</summary>
public abstract class ObjectModel : ILevelObject, IGraphModel
{
    public abstract int ID { get; }
    public abstract LevelObjectType ObjectType { get; }
}

/// <summary>An object built from a record of the level file.</summary>
public abstract class ObjectDataModel : ObjectWithFeaturesModel
{
    public abstract ObjectData GetObjectData();
}

public abstract class ObjectDataModel<TData>(TData data) : ObjectDataModel
    where TData : ObjectData
{
    public TData Data => data;
    public sealed override int ID => data.ID;

    public sealed override ObjectData GetObjectData() => data;
}
