using Kernel.Level;

namespace Levels.Making.Ingredients;

/// <summary>Adds the lever that reverses the conveyor. The solution does not need it.</summary>
sealed class Lever : Ingredient
{
    public override DressingStage Stage => DressingStage.Blocks;

    public override bool Dress(Dressing dressing)
    {
        var position = dressing.Level.FindRoom(new(LevelModel.SEGMENT_SIZE));
        dressing.Level.Reverser = new() { ID = dressing.Level.GetNextInstanceId(), Position = position };
        return true;
    }
}
