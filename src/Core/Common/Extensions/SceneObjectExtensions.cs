using System.Numerics;
using Engine.Graphics;

namespace Core.Common;

public static class SceneObjectExtensions
{
    public static T GetOrAddComponent<T>(this SceneObject o)
        where T : Component, new() => o.Get<T>() ?? o.Add<T>();

    /// <summary>Returns the camera through which the object is seen: the interface's or the level's.</summary>
    public static Camera GetCamera(this SceneObject o) =>
        o.FindInParents<ICameraSpace>()?.Camera
        ?? throw new InvalidOperationException($"Failed to find camera for object name: {o.Name}");

    /// <summary>Converts a position in the world of one object to the same point on screen in another's.</summary>
    public static Vector3 ConvertWorldPosition(this Vector3 position, SceneObject source, SceneObject target)
    {
        var (from, to) = (source.FindInParents<ICameraSpace>(), target.FindInParents<ICameraSpace>());
        return from == to
            ? position
            : target.GetCamera().ScreenToWorldPoint(source.GetCamera().WorldToScreenPoint(position));
    }

    /// <summary>Returns the interface position that covers an element or an object of the level.</summary>
    public static Vector3 ViewPosition(this SceneObject o) =>
        new(o.GetCamera().WorldToScreenPoint(o.WorldPosition()), 0);
}
