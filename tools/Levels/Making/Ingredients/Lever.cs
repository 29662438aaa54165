using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Adds the lever that reverses the conveyor. The solution of a plain level does not need it.</summary>
sealed class Lever() : Ingredient("lever", Effect.None)
{
    public override DressingStage Stage => DressingStage.Blocks;

    public override Predicate<LevelData> Removal =>
        level =>
        {
            var had = level.Reverser != null;
            level.Reverser = null;
            return had;
        };

    public override bool Dress(Dressing dressing)
    {
        Add(dressing.Level);
        return true;
    }

    public override bool Dress(SketchDressing dressing) => dressing.AddExtra(Name);

    public override void Write(SketchWriter writer, string value) => Add(writer.Level);

    static void Add(LevelData level) =>
        level.Reverser = new()
        {
            ID = level.GetNextInstanceId(),
            Position = level.FindRoom(new(LevelModel.SEGMENT_SIZE)),
        };
}
