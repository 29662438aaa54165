using Levels.Search;

namespace Levels.Judging;

/// <summary>What a thoughtful player meets on the way through a level.</summary>
/// <param name="Taps">How many taps it takes, or 0 if the level is lost.</param>
/// <param name="EndsWithTrap">Whether the solved level can still be lost, by a group that fills the conveyor.</param>
/// <param name="Borrows">Whether correct blocks must be taken out again, which few players think of.</param>
readonly record struct Course(int Taps, bool EndsWithTrap, bool Borrows)
{
    const int FewContainers = 3;

    public static Course Of(BoardPlan plan)
    {
        var board = new Board(plan, plan.SlotCount);
        var moves = new List<Move>();
        var (taps, endsWithTrap, borrows) = (0, false, false);
        foreach (var choice in Bot.Thoughtful.Play(board, new(1)))
        {
            taps++;
            board.CollectMoves(moves);
            endsWithTrap |= IsLateTrap(board, moves);
            borrows |= !moves.Exists(move => move.Cell == choice.Cell);
        }
        return new(board.IsWon ? taps : 0, endsWithTrap, borrows);
    }

    /// <summary>Whether few containers are left, but a group that none of them wants now would fill the conveyor.</summary>
    static bool IsLateTrap(Board board, List<Move> moves) =>
        board.ContainersLeft <= FewContainers
        && moves.Exists(move => move.Count >= board.FreeSlots && board.CountPlaces(move.Kind) == 0);
}
