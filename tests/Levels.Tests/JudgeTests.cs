using System.Numerics;
using Engine.Testing;
using Kernel.Level;
using Levels.Judging;
using Levels.Making;
using Levels.Making.Ingredients;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Tests;

public class JudgeTests
{
    /// <summary>
    /// Each small level has one idea: park the only group that leaves room, lend blocks that lie right, and prepare a
    /// bomb's home before uncovering it.
    /// </summary>
    [Theory]
    [InlineData("thin-link", 40, 95)]
    [InlineData("borrowed-blocks", 0, 95)]
    [InlineData("sleeping-bomb", 25, 70)]
    public void Puzzles_beat_the_hasty_player_and_reward_the_thoughtful_one(string name, int hasty, int thoughtful)
    {
        var verdict = Judge.Of(Puzzle.Read(name));

        Assert.InRange(verdict.Rating.Hasty, 0, hasty);
        Assert.InRange(verdict.Rating.Thoughtful, thoughtful, 100);
    }

    [Fact]
    public void Taps_matter_where_some_of_them_lose()
    {
        var puzzle = Puzzle.Read("thin-link");
        Assert.True(Judge.Of(puzzle).Stakes > 25);

        // With room for everything, nothing is at stake.
        puzzle.AmountSlots *= 3;
        Assert.Equal(0, Judge.Of(puzzle).Stakes);
    }

    [Fact]
    public void Only_a_level_whose_correct_blocks_must_be_lent_makes_a_player_borrow()
    {
        Assert.True(Course.Of(BoardPlan.Of(Puzzle.Read("borrowed-blocks"))) is { Taps: > 0, Borrows: true });
        Assert.True(Course.Of(BoardPlan.Of(Puzzle.Read("thin-link"))) is { Taps: > 0, Borrows: false });
    }

    [Fact]
    public void A_mechanic_matters_if_the_level_is_easier_without_it()
    {
        var level = Puzzle.Read("sleeping-bomb");
        Assert.True(Assert.Single(Judge.OfAll(level).Mechanics) is { Key: Bomb, Value: true });

        level.BombColors.ForEach(bomb => bomb.Lifetime = 1000);
        Assert.True(Assert.Single(Judge.OfAll(level).Mechanics) is { Key: Bomb, Value: false });
    }

    [Fact]
    public void A_level_whose_door_lacks_buttons_is_never_won()
    {
        var level = LevelFile.Of(MechanicsTable.Read()[LevelMechanicIds.SlidingDoors].First()).Read();
        level.ConveyorButtons.Clear();

        Assert.Equal(new Rating(), Judge.Of(level).Rating);
    }

    /// <summary>The search ignores the time that the bomb leaves, so its first solution loses in the game.</summary>
    [Fact]
    public void A_level_is_proved_by_the_way_of_a_player()
    {
        var file = new LevelFile(Path.Combine(TempFolders.Create("levels"), "bomb.json"));
        file.Write(Puzzle.Read("sleeping-bomb"));

        Assert.Equal(0, Workshop.Prove([file.Path]));
        Assert.Null(Prover.FindFault(file, Proof.Read(file.ProofPath), isStrict: false));
    }

    [Fact]
    public void A_mirrored_board_looks_the_same()
    {
        var level = Puzzle.Read("thin-link");
        var silhouette = Silhouette.Of(level);

        level.Flip(flipX: true, flipY: false);
        Assert.Equal(silhouette, Silhouette.Of(level));
        level.CellBlocks[0].Position += new Vector3(0, 1, 0);
        Assert.NotEqual(silhouette, Silhouette.Of(level));
    }

    [Fact]
    public void Missed_goals_name_the_levels_to_change()
    {
        var levels = Recipe
            .Curve.Take(100)
            .Select(recipe => new JudgedLevel(
                LevelFile.Of(recipe.Number),
                recipe,
                new(new(Thoughtless: 10, Hasty: 50, Careful: 95, Thoughtful: recipe.Number == 33 ? 60 : 100))
                {
                    Stakes = 30,
                    Taps = 10,
                },
                new(Seconds: 40, Waiting: 5),
                Board: recipe.Number == 80 ? "board of 71" : $"board of {recipe.Number}"
            ))
            .ToList();

        var missed = Goal.Check(levels).Where(goal => !goal.IsMet).ToList();

        Assert.Contains(missed, goal => goal.ToString().EndsWith("none: 1 (33)"));
        Assert.Contains(missed, goal => goal.Text.StartsWith("boards that return") && goal.ToString().EndsWith("(80)"));
        Assert.DoesNotContain(missed, goal => goal.Text.StartsWith("taps that matter"));
    }
}
