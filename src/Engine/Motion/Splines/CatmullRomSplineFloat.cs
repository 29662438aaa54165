namespace Engine;

/// <summary>A spline of numbers that reuses its storage when it is activated again.</summary>
public sealed class CatmullRomSplineFloat() : CatmullRom<float>(capacity: 50)
{
    public bool IsActive { get; private set; }

    /// <summary>The keyframes. Call <see cref="ActivateRomSpline(bool)"/> after changing them.</summary>
    public List<SplineKey<float>> Points => Keys;

    public void ActivateRomSpline(bool loops = false)
    {
        IsActive = true;
        UseKeys(loops);
    }

    public void ActivateRomSpline(List<SplineKey<float>> points, bool loops = false)
    {
        IsActive = true;
        Fill(points, loops);
    }

    public void DeactivateRomSpline()
    {
        IsActive = false;
        Clear();
    }

    private protected override float Mix(float from, float to, float fraction) => from + (to - from) * fraction;
}
