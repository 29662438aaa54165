namespace Core.UI;

/// <summary>A value that moves between two ends along a curve.</summary>
public sealed record DrivenVector3(Vector3 ValueA, Vector3 ValueB)
{
    public Curve Curve { get; init; } = Curve.Line(0, 1);

    /// <summary>Called after the value was applied.</summary>
    public Action? Changed { get; init; }

    public Vector3 At(float t) => Vector3.Lerp(ValueA, ValueB, Math.Clamp(Curve.At(t), 0, 1));
}

/// <summary>Moves and scales its object according to the aspect ratio of the view.</summary>
public sealed class AspectRatioDependent(Canvas canvas) : Component
{
    public const float MIN_RATIO = 4 / 3f,
        MAX_RATIO = 7 / 3f,
        MIN_RATIO_PORTRAIT = 3 / 7f,
        MAX_RATIO_PORTRAIT = 0.75f;

    float? _cachedAspect;

    /// <summary>Whether the portrait or the landscape range of ratios applies.</summary>
    public bool IsPortrait { get; init; } = true;
    public DrivenVector3? DrivenPosition { get; init; }
    public DrivenVector3? DrivenScale { get; init; }

    public float GetMinRatio() => IsPortrait ? MIN_RATIO_PORTRAIT : MIN_RATIO;

    public float GetMaxRatio() => IsPortrait ? MAX_RATIO_PORTRAIT : MAX_RATIO;

    /// <summary>Returns the view's aspect ratio as a fraction of the range, from 0 to 1.</summary>
    public float GetAspectRatio()
    {
        var fraction = (canvas.ViewSize.X / canvas.ViewSize.Y - GetMinRatio()) / (GetMaxRatio() - GetMinRatio());
        return float.IsNaN(fraction) ? 0 : Math.Clamp(fraction, 0, 1);
    }

    public void ForceUpdate()
    {
        _cachedAspect = null;
        Update(0);
    }

    protected override void Update(float dt)
    {
        var t = GetAspectRatio();
        if (t == _cachedAspect)
            return;
        _cachedAspect = t;
        if (DrivenPosition != null)
        {
            Object.Position = DrivenPosition.At(t);
            DrivenPosition.Changed?.Invoke();
        }
        if (DrivenScale != null)
        {
            Object.Scale = DrivenScale.At(t);
            DrivenScale.Changed?.Invoke();
        }
    }
}

/// <summary>Scales its object by a curve over the view's width divided by its height.</summary>
public sealed class AnimationCurveScaler(Canvas canvas, Curve curve) : Component
{
    protected override void Enabled() => Update(0);

    // The window can be resized at any time.
    protected override void Update(float dt) => Object.Scale = new(curve.At(canvas.ViewSize.X / canvas.ViewSize.Y));
}
