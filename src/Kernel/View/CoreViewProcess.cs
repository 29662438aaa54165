using Kernel.Processes;

namespace Kernel.View;

/// <summary>A view process with access to the <see cref="ViewManager"/>.</summary>
internal abstract class CoreViewProcess<TData> : ViewProcess<TData>
    where TData : DataProcess
{
    protected ViewManager Views => (ViewManager)ViewContext;
}
