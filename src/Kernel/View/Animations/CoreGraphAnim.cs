using Kernel.Animations;

namespace Kernel.View;

/// <summary>An animation of the level, which knows all of the level's screen.</summary>
public abstract class CoreGraphAnim : GraphAnim
{
    protected ViewManager Views => (ViewManager)ViewManager;
}

/// <summary>One that takes no time.</summary>
public abstract class CoreImmediateGraphAnim : ImmediateGraphAnim
{
    protected ViewManager Views => (ViewManager)ViewManager;
}
