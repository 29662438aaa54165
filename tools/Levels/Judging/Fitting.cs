using Kernel.Level;
using Levels.Search;

namespace Levels.Judging;

/// <summary>
/// Finds the number of conveyor slots that suits a level. Room makes a game slow and every tap harmless, so there is only as
/// much as a player needs.
/// </summary>
static class Fitting
{
    const int MinSlots = 5,
        MaxAdded = 8,
        Slips = 2,
        Often = 80,
        OftenAtRandom = 50,
        OftenInHaste = 90,
        Games = 40,
        FewGames = 12;

    /// <summary>
    /// Returns the shortest conveyor on which haste wins, random taps do so every other time, and a careful player survives two
    /// careless clicks. In a level that is not easy, it is the shortest one on which thinking wins, with a slot to spare for taps
    /// while blocks still travel.
    /// </summary>
    /// <param name="ahead">How far the player should have to look.</param>
    public static int? Find(LevelData level, bool isEasy, int ahead)
    {
        var plan = BoardPlan.Of(level);
        var sure = Fairness.MinWins(level.BombColors.Count > 0);
        for (var slots = MinSlots; slots <= plan.SlotCount + MaxAdded; slots++)
            if (isEasy ? IsRestful(slots) : IsWonByThinking(slots - 1))
                return slots;
        return null;

        bool IsRestful(int slots) =>
            Rating.Rate(plan, slots, Bot.Hasty, Games, seed: 1) >= OftenInHaste
            && Rating.Rate(plan, slots, Bot.Thoughtless, Games, seed: 1) >= OftenAtRandom
            && Growth.Forgives(plan, slots, Slips);

        bool IsWonByThinking(int slots) =>
            Rating.Rate(plan, slots, Bot.Thoughtful, FewGames, seed: 1) >= sure
            && Rating.Rate(plan, slots, Bot.Seeing(ahead), FewGames, seed: 1) >= Often
            && Rating.Rate(plan, slots, Bot.Thoughtful, Games, seed: 2) >= sure;
    }
}
