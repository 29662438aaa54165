namespace Core.UI;

/// <summary>Keeps the width or height of its element equal to that of another one, plus an offset.</summary>
public sealed class SizeConstraint(Element? source = null) : Component
{
    public Element? Source
    {
        get;
        set
        {
            field?.Resized -= Refresh;
            field = value;
            if (IsActive)
                Enabled();
        }
    } = source;

    public bool ForceWidth { get; init; }
    public bool ForceHeight { get; init; }
    public Vector2 Offset { get; init; }

    public void Refresh()
    {
        if (Source == null || Object.Get<Element>() is not { } target)
            return;
        var size = Source.Size + Offset;
        var (min, max, pivot, position, delta) = target.Place;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? ForceWidth : ForceHeight))
                continue;
            // A stretched axis would follow the parent instead, so its anchors are joined at the pivot.
            min[axis] = max[axis] = float.Lerp(min[axis], max[axis], pivot[axis]);
            delta[axis] = size[axis];
        }
        target.Place = new(min, max, pivot, position, delta);
    }

    /// <summary>Moves the element horizontally so that its center lines up with the source's.</summary>
    public void RefreshPositionX()
    {
        if (Source != null)
            Object.SetWorldPosition(Object.WorldPosition() with { X = Source.Object.WorldPosition().X });
    }

    protected override void Enabled()
    {
        Source?.Resized += Refresh;
        Refresh();
    }

    protected override void Disabled() => Source?.Resized -= Refresh;
}
