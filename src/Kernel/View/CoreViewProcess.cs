using Kernel.Processes;

namespace Kernel.View;

/// <summary>Shows a change of the level in play.</summary>
public abstract class CoreViewProcess<TData> : ViewProcess<TData>
    where TData : DataProcess
{
    protected ViewManager Views => (ViewManager)ViewContext;
}
