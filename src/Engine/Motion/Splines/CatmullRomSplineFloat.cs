namespace Engine;

/// <summary>A curve of single numbers that is switched on, off and on again without asking for memory.</summary>
public sealed class CatmullRomSplineFloat() : CatmullRom<float>(capacity: 50)
{
    public bool IsActive { get; private set; }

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

    private protected override float Mix(float from, float to, float share) => from + (to - from) * share;
}
