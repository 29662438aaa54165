using Kernel.Containers;
using Kernel.Level;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Tests;

public class BoardTests
{
    /// <summary>The search must follow the game's rules: after every tap, all cells match.</summary>
    [Theory]
    [InlineData("005", 1)]
    [InlineData("010", 2)]
    [InlineData("021", 3)]
    [InlineData("029", 4)]
    [InlineData("030", 5)]
    [InlineData("044", 6)]
    [InlineData("048", 7)]
    [InlineData("098", 8)]
    public void Thoughtless_taps_lead_to_the_same_board(string name, int seed)
    {
        var file = LevelFile.Of(name);
        var plan = new BoardPlan(LevelFile.Build(file.Read()));
        var (board, moves, random) = (new Board(plan, plan.SlotCount), new List<Move>(), new Random(seed));
        using var game = new Rehearsal(file.Read());
        for (board.CollectMoves(moves); moves.Count > 0; board.CollectMoves(moves))
        {
            var move = Players.Thoughtless(board, moves, random);
            board.Tap(move);
            var goesOn = game.Tap(plan.CellIds[move.Cell]);
            if (board.DependedOnTiming || board.IsJammed)
                return;

            Assert.Equal(board.IsWon, game.IsWon);
            if (!goesOn || game.IsWon)
                return;
            Assert.Equal(
                plan.CellIds.Select((_, cell) => board[cell]),
                plan.CellIds.Select(id => KindIn(game.Level, id, plan))
            );
        }
    }

    [Fact]
    public void The_hasty_bot_wins_about_as_often_in_the_game_as_in_the_search()
    {
        var file = LevelFile.Of(10);
        var plan = new BoardPlan(LevelFile.Build(file.Read()));

        var expected = Rating.Rate(plan, plan.SlotCount, Players.Hasty, games: 400, seed: 1);

        Assert.InRange(Bot.Hasty.WinRate(file.Read(), games: 30), expected - 15, expected + 15);
    }

    static byte KindIn(LevelModel level, int cell, BoardPlan plan) =>
        level.TryGetObject<ContainerSlotModel>(cell, out var slot) ? plan.FindKind(slot.Block?.Key) : (byte)0;
}
