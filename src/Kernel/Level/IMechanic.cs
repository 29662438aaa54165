namespace Kernel.Level;

/// <summary>
/// A game mechanic: registers the set-up steps, processes, services and views of one folder. Its models take part
/// in the rules through interfaces such as <see cref="IContainerBlocker"/> and <see cref="IHoldsContainer"/>.
/// </summary>
public interface IMechanic
{
    void Describe(MechanicPlan plan);
}
