using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.PairBlockers;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>When an ingredient dresses a plain level, relative to the others.</summary>
enum DressingStage
{
    /// <summary>Changes when containers are uncovered or removed.</summary>
    Structure,
    Obstacles,

    /// <summary>Replaces plain blocks.</summary>
    Blocks,
}

/// <summary>What an ingredient means for the container that it is on in a composed level.</summary>
enum Effect
{
    None,

    /// <summary>The container cannot be used until something else has happened.</summary>
    Closes,

    /// <summary>Its blocks wait for the container to open, so it must be closed at first.</summary>
    Waits,

    /// <summary>As <see cref="Waits"/>, and then they act by themselves, so the player must see them before.</summary>
    Acts,

    /// <summary>The container has no place of its own on the board.</summary>
    Stows,
}

/// <summary>
/// All that the generator knows of a mechanic, apart from the rules by which the search plays. A new one is a class in this
/// folder and a line in <see cref="All"/>.
/// </summary>
/// <param name="name">The word for it in the curve and in sketches.</param>
abstract class Ingredient(string name, Effect effect)
{
    /// <summary>By their names. The judge and the writer of composed levels keep to this order.</summary>
    public static IReadOnlyDictionary<string, Ingredient> All { get; } =
        new Ingredient[]
        {
            new Pictures(),
            new Shapes(),
            new Crate(),
            new ColorSlots(),
            new ContainerGenerator(),
            new Tower(),
            new FigureGenerator(),
            new Blockers("ice", ContainerBlockerSkin.Ice),
            new Blockers("straps", ContainerBlockerSkin.Black),
            new PairBlockers("padlock", "key", ContainerPairBlockerSkin.KeyLock),
            new PairBlockers("cords", "scissors", ContainerPairBlockerSkin.CutRope),
            new Ropes(),
            new FlippingPair(),
            new LinkedLid(),
            new HalfLocker(),
            new SlidingDoor(),
            new Curtain(),
            new Fog(),
            new Mystery("mysteryblocks", hidesColors: false),
            new Mystery("mystery", hidesColors: true),
            new Springs(),
            new BlockBoxes(),
            new Lever(),
            new Plague(),
            new Painter(),
            new Bomb(),
        }.ToDictionary(ingredient => ingredient.Name);

    /// <summary>Those without which a level is the same otherwise.</summary>
    public static IEnumerable<Ingredient> Removable => All.Values.Where(ingredient => ingredient.Removal != null);

    public string Name => name;
    public Effect Effect => effect;

    /// <summary>The word for what belongs to it in other containers of a sketch, such as keys.</summary>
    public virtual string? PartName => null;

    /// <summary>Whether only cylinders can carry it.</summary>
    public virtual bool NeedsCylinders => false;

    public virtual DressingStage Stage => DressingStage.Obstacles;

    /// <summary>Returns the ingredient of a word in a sketch.</summary>
    public static Ingredient Find(string word) =>
        All.GetValueOrDefault(word)
        ?? All.Values.FirstOrDefault(ingredient => ingredient.PartName == word)
        ?? throw new InvalidDataException($"There is no ingredient or idea '{word}'");

    /// <summary>Called after the containers' targets are assigned and before blocks are distributed.</summary>
    public virtual void Prepare(Draft draft) { }

    /// <summary>Called after everything else has been written to the level.</summary>
    public virtual void Finish(Draft draft) { }

    /// <summary>
    /// Puts it where the solution of a plain level, which says when each container is used, still wins. Returns <c>false</c> if
    /// that leaves no room for it.
    /// </summary>
    public abstract bool Dress(Dressing dressing);

    /// <summary>
    /// Puts it into a composed level at random; the players decide afterwards whether it matters. Returns <c>false</c> if the
    /// containers offer no place for it.
    /// </summary>
    public abstract bool Dress(SketchDressing dressing);

    /// <summary>Writes "(ice 2)", which is on a whole container.</summary>
    public virtual void Write(SketchWriter writer, ContainerData container, string value) =>
        throw new InvalidDataException($"'{name}' cannot be on a whole container");

    /// <summary>Writes "(bomb@7 15)", which is on single cells. It is called for each of them.</summary>
    public virtual void Write(LevelData level, ContainerSlotData slot, string value) =>
        throw new InvalidDataException($"'{name}' cannot be on single cells");

    /// <summary>Writes "tower rrr/gg", which stands beside the containers.</summary>
    public virtual void Write(SketchWriter writer, string value) =>
        throw new InvalidDataException($"'{name}' cannot stand beside the containers");

    /// <summary>
    /// Takes it out of a level, which stays as it is otherwise, and returns whether there was any. It is <c>null</c> if a level
    /// is not the same without it.
    /// </summary>
    public abstract Predicate<LevelData>? Removal { get; }

    /// <summary>Returns a copy of the level without it, or <c>null</c> if the level has none of it.</summary>
    public LevelData? Without(LevelData level)
    {
        var copy = LevelData.Parse(level.ToText());
        return Removal?.Invoke(copy) == true ? copy : null;
    }

    public override string ToString() => name;

    protected static bool Clear<T>(List<T> records)
    {
        var had = records.Count > 0;
        records.Clear();
        return had;
    }
}
