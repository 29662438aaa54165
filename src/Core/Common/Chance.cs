namespace Core.Common;

/// <summary>The one source of chance for everything that has no seed of its own. A test's game brings a seeded one.</summary>
public static class Chance
{
    static readonly Random Own = new();

    public static Random Source => Running<Random>.TryService ?? Own;

    /// <summary>Both ends included.</summary>
    public static float Range(float min, float max) =>
        min + (max - min) * (Source.Next((1 << 24) + 1) / (float)(1 << 24));

    /// <summary>The upper end excluded.</summary>
    public static int Range(int min, int max) => Source.Next(min, max);
}
