namespace Core.Common;

/// <summary>Ids for offers, rewards and purchases that no other will ever have.</summary>
public static class PayloadGenerator
{
    public static string Generate() => $"{Guid.NewGuid()}:{Chance.Range(0, int.MaxValue):0000000000}";
}
