using Kernel.Level;

namespace Kernel.Mechanics.ReverseLevers;

public sealed class ReverseLeverMechanic : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.Service<ReverseLever>().View<ConveyorReverseModel, ConveyorReverseView>(ViewPlace.Objects);
}
