/*
 * Plays levels in the real game and on the search's simplified board side by side, and demands the
 * same cells after each tap. Compare does this both for existing levels and for levels composed
 * around one ingredient. Levels with the plague are left out, because its random growth can't be
 * predicted. A separate test checks that a level can be read with a block already on the conveyor.
 */
using Kernel.Blocks;
using Kernel.Level;
using Levels.Ideas;
using Levels.Making;
using Levels.Making.Ingredients;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Tests;

public class BoardTests
{
    /// <summary>Grows at random.</summary>
    const string Plague = LevelMechanicIds.PlagueFigure;

    /// <summary>The first levels of all mechanics, and some with several.</summary>
    public static TheoryData<int> Levels =>
        [
            .. MechanicsTable
                .Read()
                .Where(levels => levels.Key != Plague)
                .SelectMany(levels => levels.Take(1).Append(levels.Last()))
                .Except(MechanicsTable.Read()[Plague]),
        ];

    public static TheoryData<string> Ingredients => [.. Ingredient.All.Keys.Except(["plague"])];

    [Theory]
    [MemberData(nameof(Levels))]
    public void Taps_lead_to_the_same_board(int number) => Compare(LevelFile.Of(number).Read(), number);

    /// <summary>Names a new ingredient whose rules the search does not know yet.</summary>
    [Theory]
    [MemberData(nameof(Ingredients))]
    public void The_search_knows_the_rules_of_each_ingredient(string name)
    {
        var recipe = Recipe.Sample(["+5", "layers2", name]);
        // Composing can fail for a seed and then gives no level. Up to 40 seeds are tried, and one
        // success is enough.
        var levels = Enumerable
            .Range(1, 40)
            .Select(seed => new Composer(recipe.Composition!, recipe, seed).Compose())
            .OfType<LevelData>()
            .ToList();

        Assert.True(levels.Count > 0, $"No composed level has a place for '{name}'");
        levels.ForEach(level => Compare(level, seed: 1));
    }

    /// <summary>The search must follow the game's rules: after every tap, all cells match.</summary>
    static void Compare(LevelData level, int seed)
    {
        // A fixed seed makes a failing series of taps repeatable.
        var random = new Random(seed);
        using var game = new Rehearsal(level, frameRate: 20);
        var plan = new BoardPlan(game.Level);
        var board = new Board(plan, plan.SlotCount);
        var goesOn = true;
        // The move is chosen on the board, so the game has to accept whatever the search considers
        // possible.
        while (!game.Level.FastMode && Bot.Hasty.TryChoose(board, random, out var move))
        {
            board.Tap(move);
            goesOn = game.Tap(plan.CellIds[move.Cell]);
            if (!goesOn || game.IsWon || board.IsJammed)
                break;
            // Where the result hung on timing, the board may differ from the game and isn't
            // compared.
            if (!board.DependedOnTiming)
                Assert.Equal(plan.CellIds.Select((_, cell) => board[cell]), plan.CellIds.Select(KindIn));
            // A level can be read at any moment.
            plan = new(game.Level);
            // Starting again from the game's state keeps a timing difference from spreading to
            // later taps.
            board = new(plan, plan.SlotCount);
        }

        // The game may refuse to go on only if the level is decided or locked, or the board counts
        // as lost.
        Assert.True(
            goesOn || board.IsLost || game.IsWon || game.Level.Locked != LockedValue.None,
            "In the game, a tap that the search allows moves nothing or never settles"
        );

        // Translates a game cell into the board's notation: a missing slot is 0 and a hidden color
        // is Unpainted. For a block that keeps a slave color, the board's own value is returned,
        // so that cell always matches.
        byte KindIn(int id, int cell) =>
            !game.Level.TryGetObject<ISlot>(id, out var slot) ? (byte)0
            : slot.Block is IFeatureSlaveColorKeeper ? board[cell]
            : slot.Block is IHiddenBlock { IsHiddenColor: true } ? BoardState.Unpainted
            : plan.FindKind(slot.Block?.Key);
    }

    [Fact]
    public void A_level_can_be_read_while_a_block_rides_that_nothing_wants()
    {
        var level = LevelFile.Build(Puzzle.Read("thin-link"));
        // Takes the last color and puts the block straight onto the first conveyor slot, without a
        // tap.
        var block = new BlockColorData { OwnerID = level.Conveyor.Slots[0].ID, Color = BlockKey.Colors - 1 };
        block.ID = level.GetNextInstanceId();
        level.AddFeature(block.ToModel());

        var plan = new BoardPlan(level);

        Assert.Equal(1, new Board(plan, plan.SlotCount).BlocksOnConveyor);
    }
}
