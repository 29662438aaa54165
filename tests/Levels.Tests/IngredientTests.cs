using Kernel.Level;
using Levels.Making;
using Levels.Proofs;

namespace Levels.Tests;

public class IngredientTests
{
    const int Candidates = 24;

    [Theory]
    [InlineData("frame", "ice", "locker_Ice")]
    [InlineData("river", "tape", "locker_nDo")]
    [InlineData("frame", "padlock", "key_and_lock")]
    [InlineData("lid", "cords", "cut_and_rope")]
    [InlineData("stacks", "ropes", "box_rope")]
    [InlineData("frame", "flipping", "flipping_box")]
    [InlineData("river", "lid", "linked_lid")]
    [InlineData("frame", "halflocker", "half_locker")]
    [InlineData("frame", "door", "sliding_doors locked_slot")]
    [InlineData("river", "curtain", "curtain")]
    [InlineData("river", "fog", "")]
    [InlineData("lids", "mystery", "mystery_block mystery_box")]
    [InlineData("river", "ropes padlock mystery", "box_rope key_and_lock mystery_box")]
    public void The_game_wins_a_dressed_level_and_its_mirror_image(string layout, string ingredients, string mechanics)
    {
        var made = Maker.MakeProven(
            Recipe.Sample(layout, ingredients.Split(' ')),
            Candidates,
            seed: 1,
            isStrict: false
        );

        Assert.NotNull(made);
        var (level, proof) = (made.Value.Candidate.Level, made.Value.Proof);
        var model = LevelFile.Build(LevelData.Parse(level.ToText()));
        Assert.Empty(
            mechanics
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Except(LevelMechanicsResolver.GetMechanics(model))
        );
        Assert.Equal(ingredients == "fog", model.FogEnabled);
        level.Flip(flipX: true, flipY: false);
        Assert.Null(Prover.FindFault(level, proof, isStrict: false));
    }
}
