using Levels.Ideas;
using Levels.Making;

namespace Levels.Judging;

/// <summary>A level of the curve or another file, with what the judge says about it.</summary>
/// <param name="Board">A text that is equal for levels on the same board.</param>
sealed record JudgedLevel(LevelFile File, Recipe? Recipe, Verdict Verdict, Pace Pace, string Board)
{
    public const string Header =
        "thoughtless hasty careful thoughtful matters%  taps  tail  seconds waiting%  mechanics and ideas (those that hardly matter)";

    const int Games = 40;

    /// <summary>The ideas of the level that its players do not need.</summary>
    public IReadOnlyList<Idea> IdleIdeas { get; init; } = [];

    public static JudgedLevel Of(LevelFile file, Pace pace)
    {
        var level = file.Read();
        var recipe = Recipe.Of(file);
        return new(file, recipe, Judge.OfAll(level), pace, Silhouette.Of(level))
        {
            IdleIdeas = recipe?.Composition?.FindIdle(level, Games, seed: 1) ?? [],
        };
    }

    public int Number => Recipe?.Number ?? 0;

    public override string ToString()
    {
        var (rating, mechanics) = (Verdict.Rating, Verdict.Mechanics);
        var names = mechanics.Select(mechanic => mechanic.Value ? $"{mechanic.Key}" : $"({mechanic.Key})");
        return $"{File, -5}{rating.Thoughtless, 6}{rating.Hasty, 6}{rating.Careful, 8}{rating.Thoughtful, 11}"
            + $"{Verdict.Stakes, 9:0}{Verdict.Taps, 6:0}{Verdict.Tail, 6:0}{Pace.Seconds, 9:0}{100 * Pace.Waiting / Pace.Seconds, 9:0}"
            + $"  {string.Join(' ', names.Concat(IdleIdeas.Select(idea => $"({idea.Name})")))}";
    }
}
