using Engine.Graphics;
using Kernel.Art;
using Kernel.Containers;
using Kernel.Level;

namespace Kernel.View;

/// <summary>The level among the scene's objects: everything in it hangs below one of two roots, and is seen through its camera.</summary>
public sealed class LevelScene : Component
{
    /// <summary>Recipes for cells are drawn on 100 units.</summary>
    const float UnitSize = ContainerModel.SLOT_SIZE / 100;

    /// <summary>The conveyor's recipes have a measure of their own.</summary>
    internal const float BeltScale = LevelModel.SEGMENT_SIZE / BeltArt.Segment / UnitSize;

    public SceneObject Field { get; private set; } = null!;

    /// <summary>Moves in depth when a layer of containers is cleared.</summary>
    public SceneObject Containers { get; private set; } = null!;

    public Camera Camera { get; private set; } = null!;

    /// <summary>The element that shows it, for the screen to place.</summary>
    public LevelView View => field ??= new(Object, Camera) { UnitSize = UnitSize };

    protected override void Added()
    {
        Field = Object.AddChild("Field");
        Containers = Object.AddChild("Containers");
        Camera = Object.AddChild("Camera").Add(new Camera());
    }
}
