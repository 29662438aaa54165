using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.LinkedLids;

/// <summary>A lid that blocks its container while any of its connections is left.</summary>
public sealed class LinkedLidBlockerModel(LinkedLidBlockerData data)
    : ContainerFeatureModel<LinkedLidBlockerData>(data),
        IContainerBlocker,
        IFadeAbleModel
{
    /// <summary>The remaining connections by id.</summary>
    public Dictionary<int, LinkedLidConnectionModel> Links { get; } = [];

    /// <summary>The signal of each remaining connection, by the connection's id.</summary>
    public Dictionary<int, LinkedLidSignalModel> Signals { get; } = [];

    public IReadOnlyList<int> LinksData => Data.Links;
    public override bool IsActive => Links.Count > 0;
}

/// <summary>An antenna that releases its lids when its container is completed.</summary>
public sealed class LinkedLidConnectionModel(LinkedLidConnectionData data)
    : ContainerFeatureModel<LinkedLidConnectionData>(data),
        IFadeAbleModel
{
    /// <summary>The remaining lids by id.</summary>
    public Dictionary<int, LinkedLidBlockerModel> Lids { get; } = [];

    public int Count => Lids.Count;
    public override bool IsActive => Count > 0;
}

/// <summary>The link between one lid and one connection.</summary>
public sealed class LinkedLidSignalModel(int id, LinkedLidBlockerModel lid, LinkedLidConnectionModel connection)
    : IContainerLink
{
    public int ID => id;
    public bool IsActive => true;
    public FeatureData? Data => null;
    public LinkedLidBlockerModel Lid => lid;
    public LinkedLidConnectionModel Connection => connection;
    public int BlockerId => lid.ID;
    public int ConnectionId => connection.ID;
}
