namespace Kernel.Level;

public interface IFeatureSlave : IFeature
{
    /// <summary>The id of the owning object, or -1 if there is none.</summary>
    int OwnerID { get; set; }
}
