using Kernel.Configs;
using Levels.Layouts;
using Levels.Making.Ingredients;

namespace Levels.Making;

/// <summary>The targets for one level: a line of the curve.</summary>
/// <param name="Wins">The target win rate of the hasty player, in percent.</param>
sealed record Recipe(int Number, Layout Layout, int Wins, IReadOnlyList<Ingredient> Ingredients)
{
    const int FirstSteps = 3,
        Early = 5,
        FirstUnforgiving = 20,
        FirstDemanding = 30;

    static readonly BalanceConfig Balance = Content.Find().LoadConfig<BalanceConfig>();

    public static IReadOnlyList<Recipe> Curve { get; } =
    [
        .. File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Making/Curve.txt"))
            .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(words => words.Length > 2 && int.TryParse(words[0], out _))
            .Select(words => new Recipe(
                int.Parse(words[0]),
                Layout.All[words[1]],
                int.Parse(words[2]),
                [.. words.Skip(3).Select(word => Ingredient.All[word])]
            )),
    ];

    /// <summary>Whether the level is for a complete beginner.</summary>
    public bool IsFirstStep => Number <= FirstSteps;

    /// <summary>Whether this is a teaching level, which should be hard to lose.</summary>
    public bool IsEarly => Number <= Early;

    /// <summary>Whether the level gets mechanics that the search cannot play, and so has only one known solution.</summary>
    public bool IsDressed => Ingredients.Any(ingredient => !ingredient.IsPlayedBySearch);

    public bool IsHard => Number >= Balance.HardLevelStart && Number % Balance.HardLevelStep == 0;

    /// <summary>Whether the first few taps must not be able to lose the level.</summary>
    public bool IsForgiving => Number < FirstUnforgiving;

    /// <summary>Whether even the careful player should lose now and then.</summary>
    public bool IsDemanding => IsHard && Number >= FirstDemanding;

    /// <summary>Returns the recipe of an easy level outside the curve.</summary>
    public static Recipe Sample(string layout, IEnumerable<string> ingredients) =>
        new(Number: 21, Layout.All[layout], Wins: 85, [.. ingredients.Select(name => Ingredient.All[name])]);

    public override string ToString() => $"{Number:000}  {Layout.Name, -8}";
}
