namespace Core.Rewards;

/// <summary>The chests of the reward window, from plain to grand.</summary>
public enum ChestKind
{
    Wood = 0,
    Azure = 1,
    Lilac = 2,
    Red = 3,
}
