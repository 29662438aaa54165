using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.FlippingContainers;

/// <summary>One side of a two-sided container. It is active, and blocks its container, while it is at the back.</summary>
public sealed class FlippingContainerModel(FlippingContainerData data)
    : ContainerFeatureModel<FlippingContainerData>(data),
        IContainerSide,
        IHoldsContainer
{
    const float MinVerticalAlignment = 0.65f;

    bool _isActive = !data.Master;

    /// <summary>The other side's feature. It is <c>null</c> until the level is set up.</summary>
    public FlippingContainerModel LinkedFlipModel { get; set; } = null!;

    public ContainerModel LinkedModel => LinkedFlipModel?.OwnerModel!;
    public int LinkedId => Data.LinkedID;
    public bool Master => Data.Master;
    public override bool IsActive => _isActive;

    /// <summary>Whether the container turns about its own y axis, so that it always turns sideways on screen.</summary>
    public bool YAxis => MathF.Abs(MathF.Cos(float.DegreesToRadians(OwnerModel.Rotation))) >= MinVerticalAlignment;

    /// <summary>Both sides leave together, so each waits until the other is complete and not held.</summary>
    public bool HoldsContainer
    {
        get
        {
            if (!LinkedModel.IsReady)
                return true;
            foreach (var feature in LinkedModel.Features)
                if (feature != LinkedFlipModel && feature is IHoldsContainer { HoldsContainer: true })
                    return true;
            return false;
        }
    }

    public void SetActive(bool isAtBack) => _isActive = isAtBack;

    /// <summary>Returns whether the side in front is complete and the one at the back is not.</summary>
    public bool IsCanFlip()
    {
        var (front, back) = IsActive ? (LinkedModel, OwnerModel) : (OwnerModel, LinkedModel);
        return front.IsReady && !back.IsReady;
    }
}
