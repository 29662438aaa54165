namespace Core.UI;

/// <summary>Flips its object back if its ancestors flip it, so that it reads the right way round.</summary>
public sealed class NonMirrored : Component
{
    SceneObject? _parent;

    /// <summary>The scale of the object when it is not flipped.</summary>
    public Vector2 Scale { get; init; } = Vector2.One;

    protected override void Update(float dt)
    {
        if (_parent == Object.Parent)
            return;
        _parent = Object.Parent;
        var inherited = Vector3.One;
        for (var above = _parent; above != null; above = above.Parent)
            inherited *= above.Scale;
        Object.Scale = new(inherited.X < 0 ? -Scale.X : Scale.X, inherited.Y < 0 ? -Scale.Y : Scale.Y, 1);
    }
}
