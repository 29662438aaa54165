using Engine.Graphics;
using Kernel.Art;
using Kernel.Containers;
using Kernel.Level;

namespace Kernel.View;

/// <summary>The scene objects of a level: the roots of the field and of the containers, and the camera.</summary>
public sealed class LevelScene(Camera camera) : Component, ICameraSpace
{
    /// <summary>The size of a recipe unit in level units. A slot is drawn on 100 recipe units.</summary>
    public const float UnitSize = ContainerModel.SLOT_SIZE / 100;

    /// <summary>The scale of the conveyor's sprites, whose recipes use a different unit.</summary>
    public const float ConveyorScale = LevelModel.SEGMENT_SIZE / BeltArt.Segment / UnitSize;

    Routine? _layerMove;

    public SceneObject Field { get; private set; } = null!;

    /// <summary>Moves in depth when a layer of containers is cleared.</summary>
    public SceneObject Containers { get; private set; } = null!;

    public Camera Camera => camera;

    /// <summary>The UI element that displays the level.</summary>
    public LevelView View => field ??= new(Object, Camera) { UnitSize = UnitSize };

    /// <summary>Raises the remaining containers after a layer is cleared.</summary>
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
    }
}
