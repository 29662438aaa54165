using Kernel.Animations;

namespace Kernel.View;

/// <summary>A level animation with access to the <see cref="View.ViewManager"/>.</summary>
public abstract class CoreGraphAnim : GraphAnim
{
    protected ViewManager Views => (ViewManager)ViewManager;
}

/// <summary>A level animation that completes immediately.</summary>
public abstract class CoreImmediateGraphAnim : ImmediateGraphAnim
{
    protected ViewManager Views => (ViewManager)ViewManager;
}
