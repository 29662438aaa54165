namespace Kernel.Level;

/// <summary>A feature of an object, as its record made it.</summary>
public abstract class FeatureModel<TData>(TData data) : IFeatureSlave where TData : FeatureOwnerData
{
    public TData Data => data;
    public int ID => data.ID;
    public int OwnerID { get; set; } = data.OwnerID;
    public virtual bool IsActive => true;

    FeatureData IFeature.Data => data;
}
