namespace Kernel.View;

/// <summary>The level on the screen: everything in it hangs below one of these two roots.</summary>
public sealed class LevelView : Component
{
    public SceneObject Field { get; private set; } = null!;

    /// <summary>Moves in depth when a layer of containers is cleared.</summary>
    public SceneObject Containers { get; private set; } = null!;

    protected override void Added()
    {
        Field = Object.AddChild("Field");
        Containers = Object.AddChild("Containers");
    }
}
