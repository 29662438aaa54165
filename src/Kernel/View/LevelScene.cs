using Engine.Graphics;
using Kernel.Art;
using Kernel.Containers;
using Kernel.Level;

namespace Kernel.View;

/// <summary>The level among the scene's objects: everything in it hangs below one of two roots, and is seen through its camera.</summary>
public sealed class LevelScene : Component
{
    /// <summary>Recipes for cells are drawn on 100 units: so much of the level is one of them.</summary>
    public const float UnitSize = ContainerModel.SLOT_SIZE / 100;

    /// <summary>The conveyor's recipes have a measure of their own.</summary>
    internal const float BeltScale = LevelModel.SEGMENT_SIZE / BeltArt.Segment / UnitSize;

    Routine? _layerMove;

    public SceneObject Field { get; private set; } = null!;

    /// <summary>Moves in depth when a layer of containers is cleared.</summary>
    public SceneObject Containers { get; private set; } = null!;

    public Camera Camera { get; private set; } = null!;

    /// <summary>The element that shows it, for the screen to place.</summary>
    public LevelView View => field ??= new(Object, Camera) { UnitSize = UnitSize };

    /// <summary>A layer is cleared: the containers below it come up.</summary>
    public void SetLayer(int layer, float layerHeight)
    {
        const float seconds = 0.6f;
        Log.Info($"MoveContainers: layer={layer + 1}");
        var (loop, to) = (Object.Scene!.Loop, Containers.Position with { Z = layerHeight * (layer + 1) });
        _layerMove?.Stop();
        _layerMove = loop.Run(
            loop.Interpolate(Containers.Position, to, seconds, at => Containers.Position = at, Ease.OutSine),
            Object
        );
    }

    protected override void Added()
    {
        Field = Object.AddChild("Field");
        Containers = Object.AddChild("Containers");
        Camera = Object.AddChild("Camera").Add(new Camera());
    }
}
