namespace Engine;

/// <summary>Spares a check that need not run in each frame.</summary>
public sealed class Interval(float seconds)
{
    double _next;

    /// <summary>Returns whether the time has passed since this was last <c>true</c>. The first call is.</summary>
    public bool IsDue(double now)
    {
        if (now < _next)
            return false;
        _next = now + seconds;
        return true;
    }
}
