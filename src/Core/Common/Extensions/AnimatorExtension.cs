namespace Core.Common;

public static class AnimatorExtension
{
    /// <summary>Clears all parameters and shows the first frame of the default state.</summary>
    public static void RebindAndReset(this StateAnimator animator) => animator.Reset();

    /// <summary>Returns the length of the current state in seconds.</summary>
    public static float GetClipLength(this StateAnimator animator) => animator.Length;

    /// <summary>Makes the object follow <paramref name="source"/>, replacing any source it followed before.</summary>
    public static PositionConstraint AddOrSetPositionConstrains(this SceneObject o, SceneObject source)
    {
        var constraint = o.GetOrAddComponent<PositionConstraint>();
        constraint.Source = source;
        constraint.Apply();
        return constraint;
    }
}
