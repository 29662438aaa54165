using Game.MechanicSpoiler;
using Game.Testing;
using Kernel.Blocks;
using Kernel.Configs;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Levels.Making;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Tests;

/// <summary>Checks the shipped levels.</summary>
public class ContentTests
{
    public static TheoryData<string> Levels => [.. LevelFile.All.Select(file => file.Name)];

    // The game logs an error for anything it cannot play, which fails the replay.
    [Theory]
    [MemberData(nameof(Levels))]
    public void A_level_can_be_won(string name)
    {
        var file = LevelFile.Of(name);
        var proof = Proof.Read(file.ProofPath);

        Assert.Null(Prover.FindFault(file, proof, isStrict: false));
        if (proof.HoldsMirrored)
            Assert.Null(Prover.FindMirroredFault(file.Read(), proof));
    }

    [Fact]
    public void No_early_level_is_lost_in_the_first_taps() =>
        Assert.All(Recipe.Curve.Where(recipe => recipe.IsForgiving), recipe =>
        {
            var plan = BoardPlan.Of(LevelFile.Of(recipe.Number).Read());
            Assert.False(Solver.CanLose(new(plan, plan.SlotCount), DressedLevel.SafeTaps));
        });

    [Fact]
    public void Mechanics_arrive_one_by_one_in_easy_levels_and_come_back()
    {
        var table = MechanicsTable.Read();
        // Sliding doors bring their buttons with them.
        var mechanics = table.Where(levels => levels.Key != LevelMechanicIds.LockedSlot).ToList();

        Assert.Empty(MechanicsList.GetList().Concat(MechanicsTable.Extras).Except(table.Select(levels => levels.Key)));
        Assert.All(table, levels => Assert.True(levels.Count() >= 8, $"{levels.Key} is rare"));
        foreach (var (before, next) in mechanics.Zip(mechanics.Skip(1)))
            Assert.True(
                next.First() - before.First() is >= 5 and <= 30,
                $"{before.Key} arrives in level {before.First()} and {next.Key} in level {next.First()}"
            );
        Assert.All(mechanics, levels =>
            Assert.False(Recipe.Curve[levels.First() - 1].IsHard, $"{levels.Key} arrives in a hard level")
        );
    }

    [Fact]
    public void No_key_is_left_over() =>
        Assert.All(LevelFile.All.Select(file => file.Read()), level =>
            Assert.Equal(
                level.ContainerPairBlockers.SelectMany(blocker => blocker.Colors).Order(),
                level.ContainerPairKeys.Select(key => key.Color).Order()
            )
        );

    [Fact]
    public void No_level_comes_twice() =>
        Assert.Distinct(
            LevelFile.All.Select(file =>
            {
                var level = file.Read();
                level.Version = 0;
                return level.ToText();
            })
        );

    /// <summary>A bomb or springs that nobody could see would lose a level by surprise.</summary>
    [Fact]
    public void A_cover_shows_the_bombs_and_springs_below_it() => Assert.All(LevelFile.All, file =>
        {
            var containers = LevelFile.Build(file.Read()).AllContainers.ToList();
            foreach (var container in containers)
            {
                var acting = container.Slots.FindAll(slot =>
                    slot.Block is BombColorModel or IBlockColorFeature { Spring: true }
                );
                var covers = containers.FindAll(cover => cover.CoveredIds.Contains(container.ID));
                Assert.All(acting, slot => Assert.True(IsInSight(slot)));

                bool IsInSight(ContainerSlotModel slot)
                {
                    var angle = float.DegreesToRadians(container.Rotation);
                    var place = container.CreateRect2D(local: false).Center + Rect2D.Rotate(slot.Position, angle);
                    return !covers.Exists(cover => cover.CreateRect2D(local: false).Contains(place));
                }
            }
        });

    [Fact]
    public void Levels_that_can_hold_a_reward_box_come_regularly()
    {
        const int UnlockLevel = 63,
            LongestStretch = 15;
        var stretch = 0;
        foreach (var file in LevelFile.All.Skip(UnlockLevel - 1))
        {
            stretch = LevelFile.Build(file.Read()).CanHoldRewardBox() ? 0 : stretch + 1;
            Assert.True(stretch <= LongestStretch, $"None of the {stretch} levels up to {file} can hold a box");
        }
    }

    [Fact]
    public void The_curve_has_variety_and_rests() => Assert.Empty(Packing.FindWarnings());

    /// <summary>Stages do not end with a chapter, so the levels around its ends may have the color of its neighbor.</summary>
    [Fact]
    public void Each_chapter_has_a_ground_of_its_own()
    {
        const int Margin = 7;
        var grounds = Grounds.Find();
        var chapters = Recipe
            .Curve.Where(recipe => !recipe.IsHard)
            .GroupBy(recipe => recipe.Chapter)
            .Where(chapter => chapter.Count() > 2 * Margin)
            .Select(chapter => chapter.Skip(Margin).SkipLast(Margin).Select(recipe => grounds[recipe.Number].Value2));

        Assert.Distinct(chapters.Select(colors => Assert.Single(colors.Distinct())));
    }

    [Fact]
    public void The_levels_of_campaigns_can_be_won()
    {
        var proofs = Directory.GetFiles(
            Content.Find().PathOf("campaigns"),
            "*.solution.json",
            SearchOption.AllDirectories
        );

        Assert.NotEmpty(proofs);
        Assert.All(proofs, proof =>
            Assert.Null(
                Prover.FindFault(new LevelFile(proof.Replace(".solution", "")), Proof.Read(proof), isStrict: false)
            )
        );
    }

    [Fact]
    public void The_game_plays_the_levels_of_the_curve() =>
        Assert.Equal(File.ReadAllText(Content.Find().PathOfConfig<GroupLevelsConfig>()), Packing.Write());
}
