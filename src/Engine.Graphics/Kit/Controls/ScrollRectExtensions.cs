using System.Numerics;

namespace Engine.Graphics;

public static class ScrollRectExtensions
{
    /// <summary>Scrolls a descendant as close to the center as possible. Content that fits does not move.</summary>
    /// <param name="ease">Linear by default.</param>
    public static Task ScrollToCenter(
        this ScrollArea area,
        Element target,
        float duration = 0,
        Func<float, float>? ease = null,
        CancellationToken ct = default
    )
    {
        area.Object.FindInParents<Canvas>()?.Refresh();
        return area.ScrollTo(target, duration, ease ?? Ease.Linear, ct);
    }

    /// <summary>
    /// Converts a distance to a fraction of the scrollable length. Returns 0 if the content fits exactly.
    /// </summary>
    /// <param name="axis">0 for x, 1 for y.</param>
    public static float NormalizeScrollDistance(this ScrollArea area, int axis, float distance)
    {
        var hidden = new Vector3(area.Content.Size - area.Size, 0)[axis];
        return hidden == 0 ? 0 : distance / hidden;
    }

    /// <summary>
    /// Returns how far a descendant sticks out along the scroll axis, signed towards the center; 0 if it is inside.
    /// </summary>
    public static float TestViewport(this ScrollArea area, Element target)
    {
        if (!Matrix3x2.Invert(area.ToView, out var toLocal))
            return 0;
        var axis = area.IsSideways ? 0 : 1;
        var (min, max) = (
            Vector2.Transform(target.ViewBox.Min, toLocal)[axis],
            Vector2.Transform(target.ViewBox.Max, toLocal)[axis]
        );
        var distance = (area.Size[axis] - min - max) / 2;
        var slack = (area.Size[axis] - Math.Abs(max - min)) / 2;
        return Math.Abs(distance) < slack ? 0
            : distance > 0 ? distance - slack
            : distance + slack;
    }
}
