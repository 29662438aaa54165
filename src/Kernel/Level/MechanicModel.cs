namespace Kernel.Level;

/// <summary>Base class of features that are created from a record and belong to an object.</summary>
public abstract class MechanicModel<TData>(TData data) : IFeatureSlave
    where TData : FeatureOwnerData
{
    public TData Data => data;
    public int ID => data.ID;
    public int OwnerID { get; set; } = data.OwnerID;
    public virtual bool IsActive => true;

    FeatureData IFeature.Data => data;
}

/// <summary>Base class of features that need a reference to their owner.</summary>
public abstract class MechanicModel<TData, TOwner>(TData data) : MechanicModel<TData>(data), IOwnerKeeper
    where TData : FeatureOwnerData
    where TOwner : ObjectWithFeaturesModel
{
    public TOwner OwnerModel { get; private set; } = null!;

    void IOwnerKeeper.SetOwner(ObjectWithFeaturesModel owner) => OwnerModel = (TOwner)owner;
}
