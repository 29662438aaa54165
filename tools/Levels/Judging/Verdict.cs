using Levels.Making.Ingredients;
using Levels.Search;

namespace Levels.Judging;

/// <summary>What playing a level over and over shows.</summary>
sealed record Verdict(Rating Rating)
{
    /// <summary>The number of taps with which the thoughtful player wins, on average.</summary>
    public float Taps { get; init; }

    /// <summary>The share of taps that matter, in percent.</summary>
    public float Stakes { get; init; }

    /// <summary>The number of taps after the last one that matters, on average.</summary>
    public float Tail { get; init; }

    /// <summary>The mechanics that can be taken out, and whether that changes how hard the level is.</summary>
    public IReadOnlyDictionary<Ingredient, bool> Mechanics { get; init; } = new Dictionary<Ingredient, bool>();

    public IEnumerable<Ingredient> FindIdle() =>
        Mechanics.Where(mechanic => !mechanic.Value).Select(mechanic => mechanic.Key);
}
