namespace Core.Common;

/// <summary>Generates unique IDs for offers, rewards and purchases.</summary>
public static class PayloadGenerator
{
    public static string Generate() => $"{Guid.NewGuid()}:{SharedRandom.Range(0, int.MaxValue):0000000000}";
}
