using Kernel.Level;
using Kernel.Mechanics.PictureBoxes;
using Levels.Making;
using Levels.Making.Ingredients;
using Levels.Proofs;

namespace Levels.Tests;

public class IngredientTests
{
    const int Attempts = 24;

    public static TheoryData<string> Ingredients => [.. Ingredient.All.Keys];

    [Fact]
    public void Every_ingredient_is_in_the_list()
    {
        var classes = typeof(Ingredient).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Ingredient)));

        Assert.Empty(
            classes.Where(type => !type.IsAbstract).Except(Ingredient.All.Values.Select(known => known.GetType()))
        );
    }

    /// <summary>A new ingredient needs no row here: some layouts are tried until one has room for it.</summary>
    [Theory]
    [MemberData(nameof(Ingredients))]
    public void The_game_wins_a_level_dressed_with_each_ingredient(string name)
    {
        string[] layouts = ["frame", "river", "lids", "stacks"];
        var reasons = new List<string>();

        var made = layouts.Select(layout => Make(layout, name, reasons.Add)).FirstOrDefault(made => made != null);

        Assert.True(made != null, string.Join('\n', reasons));
        var level = made.Value.Level;
        if (Ingredient.All[name] is { Removal: not null } ingredient)
            Assert.NotNull(ingredient.Without(level));
        else
            Assert.NotEmpty(FindMechanics(level));
        CheckMirrored(level, made.Value.Proof);
    }

    [Theory]
    [InlineData("frame", "ice", "locker_Ice")]
    [InlineData("lids", "mystery", "mystery_block mystery_box")]
    [InlineData("river", "ropes padlock mystery", "box_rope key_and_lock mystery_box")]
    [InlineData("lanes", "padlock", "portal key_and_lock")]
    [InlineData("river", "tower painter bomb", "field_blocks figure_paint bomb")]
    public void A_dressed_level_has_its_mechanics(string layout, string ingredients, string mechanics)
    {
        var made = Make(layout, ingredients, Assert.Fail);

        Assert.Empty(mechanics.Split(' ').Except(FindMechanics(made!.Value.Level)));
        CheckMirrored(made.Value.Level, made.Value.Proof);
    }

    static (LevelData Level, Proof Proof)? Make(string layout, string ingredients, Action<string> explain) =>
        Maker.MakeProven(Recipe.Sample(layout, ingredients.Split(' ')), Attempts, seed: 1, isStrict: false, explain);

    static IEnumerable<string> FindMechanics(LevelData level) =>
        LevelMechanicsResolver.GetMechanics(LevelFile.Build(LevelData.Parse(level.ToText())));

    static void CheckMirrored(LevelData level, Proof proof)
    {
        level.Flip(flipX: true, flipY: false);
        Assert.Null(Prover.FindFault(level, proof, isStrict: false));
    }

    [Fact]
    public void A_recipe_that_cannot_be_met_says_why()
    {
        var reasons = new List<string>();

        var made = Make("frame", "mystery", reasons.Add);

        Assert.Null(made);
        Assert.EndsWith("the layout leaves no room for 'mystery'", Assert.Single(reasons));
    }

    [Fact]
    public void A_grid_of_colors_becomes_a_scrambled_picture_that_the_game_wins()
    {
        string[] house = ["3330333", "3300033", "3000003", "3b1b1b3", "3bbabb3", ".55a55."];

        var (level, proof) = Mosaic.Make(house, seed: 1)!.Value;

        var slots = LevelFile.Build(LevelData.Parse(level.ToText())).GetObjects<PictureSlotModel>();
        Assert.Equal(40, slots.Length);
        Assert.InRange(slots.Count(slot => slot.CanExtract), 20, 40);
        Assert.Null(Prover.FindFault(level, proof, isStrict: true));
    }
}
