namespace Levels.Making.Ingredients;

/// <summary>
/// Adds a mechanic to a generated level. List new ones in <see cref="All"/>, and implement their rules in
/// <see cref="Search.Board"/>.
/// </summary>
abstract class Ingredient
{
    public static IReadOnlyDictionary<string, Ingredient> All { get; } =
        new Dictionary<string, Ingredient>
        {
            ["pictures"] = new Pictures(),
            ["shapes"] = new Shapes(),
            ["crate"] = new Crate(),
            ["seats"] = new ColorSlots(),
        };

    /// <summary>Called after the containers' targets are assigned and before blocks are distributed.</summary>
    public virtual void Prepare(Draft draft) { }

    /// <summary>Called after everything else has been written to the level.</summary>
    public virtual void Finish(Draft draft) { }
}
