using System.Numerics;
using Engine.Graphics;

namespace Core.Common;

/// <summary>Keeps its object on top of another one, even if one is in the level and one in the interface.</summary>
public sealed class PositionConstraint : Component
{
    Canvas? _canvas;

    /// <summary>The object to follow. If it is <c>null</c> or destroyed, the object stays where it is.</summary>
    public SceneObject? Source { get; set; }

    /// <summary>The distance kept from the source, in the world units of the constrained object.</summary>
    public Vector3 Offset { get; set; }

    /// <summary>Moves the object now instead of at the end of the frame.</summary>
    public void Apply()
    {
        if (Source is { IsDestroyed: false, Scene: not null } source && Object.Scene != null)
            Object.SetWorldPosition(source.WorldPosition().ConvertWorldPosition(source, Object) + Offset);
    }

    // Layout can run after the late update, for example when the window is resized.
    protected override void Enabled()
    {
        _canvas = Object.FindInParents<Canvas>();
        _canvas?.LaidOut += Apply;
    }

    protected override void Disabled() => _canvas?.LaidOut -= Apply;

    protected override void LateUpdate(float dt) => Apply();
}
