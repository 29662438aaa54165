using System.Numerics;

namespace Core.Common;

/// <summary>Operations on the position, hierarchy and rectangle of scene objects.</summary>
public static class TransformExtensions
{
    /// <summary>Returns whether <paramref name="parent"/> is the object itself or one of its ancestors.</summary>
    public static bool HasParent(this SceneObject transform, SceneObject? parent)
    {
        ArgumentNullException.ThrowIfNull(transform);
        for (var at = transform; at != null; at = at.Parent)
            if (at == parent)
                return true;
        return false;
    }

    /// <summary>Counts the children whose own active flag is set, and optionally their active descendants.</summary>
    public static int GetActiveChildCount(this SceneObject transform, bool recursive = false) =>
        transform
            .Children.Where(child => child.IsActiveSelf)
            .Sum(child => 1 + (recursive ? child.GetActiveChildCount(recursive) : 0));

    /// <summary>Returns the first descendant with the name, searching depth first.</summary>
    public static SceneObject? FindChildren(this SceneObject transform, string name)
    {
        foreach (var child in transform.Children)
            if ((child.Name == name ? child : child.FindChildren(name)) is { } found)
                return found;
        return null;
    }

    public static void DestroyChildren(this SceneObject holder, IReadOnlyCollection<SceneObject>? keep)
    {
        foreach (var child in holder.Children.ToArray())
            if (keep?.Contains(child) != true)
                child.Destroy();
    }

    public static void SetY(this SceneObject transform, float y) =>
        transform.SetWorldPosition(transform.WorldPosition() with { Y = y });

    public static void SetZ(this SceneObject transform, float z) =>
        transform.SetWorldPosition(transform.WorldPosition() with { Z = z });

    /// <summary>Resets position, rotation and scale. An element returns to where layout puts it.</summary>
    public static SceneObject Reset(this SceneObject transform)
    {
        transform.Position = Vector3.Zero;
        transform.Rotation = Quaternion.Identity;
        transform.Scale = Vector3.One;
        return transform;
    }

    public static SceneObject SetParentAndReset(this SceneObject transform, SceneObject parent)
    {
        transform.MoveTo(parent);
        return transform.Reset();
    }

    /// <summary>Returns the element's bounding box in the view, after bringing the layout up to date.</summary>
    public static Bounds GetBounds(this Element element) => element.BoundsIn(Pose.Identity);

    /// <summary>Returns the element's bounding box relative to the center of <paramref name="target"/>.</summary>
    public static Bounds TransformBoundsTo(this Element source, SceneObject target) =>
        source.IsDestroyed ? default : source.BoundsIn(target.WorldPose());

    /// <summary>Returns whether the element's bounding box contains a point of the view.</summary>
    public static bool ContainsScreenPoint(this Element element, Vector2 point)
    {
        if (element.IsDestroyed)
            return false;
        var (min, max) = element.GetBounds();
        return Vector2.Clamp(point, min.AsVector2(), max.AsVector2()) == point;
    }

    /// <summary>Returns the position in its camera's viewport, from (0, 0) at the bottom left to (1, 1).</summary>
    public static Vector2 GetViewportPosition(this SceneObject transform) =>
        transform.GetCamera().ToViewport(transform.WorldPosition());

    static Bounds BoundsIn(this Element element, Pose space)
    {
        element.Object.Scene?.Loop.UpdateLayout();
        var (size, toView) = (element.Size, element.ToView);
        return Bounds.Around(At(Vector2.Zero), At(size with { X = 0 }), At(size with { Y = 0 }), At(size));

        Vector3 At(Vector2 corner) =>
            (Pose.Identity with { Position = new(Vector2.Transform(corner, toView), 0) }).Within(space).Position;
    }
}
