namespace Core.UI;

/// <summary>Activates an object in the listed states and deactivates it in all others.</summary>
public sealed class StateViewActivity : StateView<bool>
{
    public StateViewActivity(SceneObject target, params string[] activeIn)
        : base(isActive => target.IsActiveSelf = isActive, target)
    {
        this[activeIn] = true;
        Default = false;
    }

    public StateViewActivity(Element target, params string[] activeIn)
        : this(target.Object, activeIn) { }
}
