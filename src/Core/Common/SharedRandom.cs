namespace Core.Common;

/// <summary>The shared source of random numbers for code without its own seed. Tests seed it.</summary>
public static class SharedRandom
{
    static readonly Random Fallback = new();

    public static Random Source => Running<Random>.TryService ?? Fallback;

    /// <summary>Returns a random number, with both bounds inclusive.</summary>
    public static float Range(float min, float max) =>
        min + (max - min) * (Source.Next((1 << 24) + 1) / (float)(1 << 24));

    /// <summary>Returns a random number, with the upper bound exclusive.</summary>
    public static int Range(int min, int max) => Source.Next(min, max);
}
