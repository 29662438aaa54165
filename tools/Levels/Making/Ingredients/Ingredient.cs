namespace Levels.Making.Ingredients;

/// <summary>
/// A mechanic as the workshop uses it. A new one is a class with its name in <see cref="All"/>; the search must know its rules too
/// (<see cref="Search.Board"/>).
/// </summary>
abstract class Ingredient
{
    public static IReadOnlyDictionary<string, Ingredient> All { get; } =
        new Dictionary<string, Ingredient>
        {
            ["pictures"] = new Pictures(),
            ["shapes"] = new Shapes(),
            ["crate"] = new Crate(),
            ["seats"] = new Seats(),
        };

    /// <summary>Once every tray knows what it wants, and before blocks are handed out.</summary>
    public virtual void Season(Draft draft) { }

    /// <summary>When everything else is in the level file.</summary>
    public virtual void Finish(Draft draft) { }
}
