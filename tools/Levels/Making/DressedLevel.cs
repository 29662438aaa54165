using Kernel.Level;
using Levels.Search;

namespace Levels.Making;

/// <summary>A winnable level whose number of conveyor slots suits its place in the curve.</summary>
/// <param name="Solution">A sequence of moves that wins.</param>
/// <param name="Plan">The level as it was before the ingredients dressed it.</param>
sealed record DressedLevel(LevelData Level, BoardPlan Plan, List<Move> Solution)
{
    /// <summary>The number of taps that cannot lose a forgiving level.</summary>
    public const int SafeTaps = 3;

    const int MaxSlots = 40,
        SearchLimit = 400,
        Games = 50,
        EnoughForAll = 97,
        FarOff = 10,
        CarefulGames = 30,
        MinCarefulIfDemanding = 65,
        MaxCarefulIfDemanding = 80,
        Sure = 93,
        SureIfHard = 70;

    // Slots per segment. A sparse conveyor looks empty and takes blocks slowly; a dense one is crowded in corners.
    const float MinDensity = 0.35f,
        GoodDensity = 0.55f,
        MaxDensity = 1.2f;

    /// <summary>The distance from the recipe's targets; lower is better.</summary>
    public float Cost { get; private init; }

    /// <inheritdoc cref="Dressing.Penalty"/>
    float Penalty { get; init; }

    /// <param name="reject">Called with the reason if the result is <c>null</c>.</param>
    public static DressedLevel? Make(Recipe recipe, int seed, Action<string> reject)
    {
        var draft = new Draft(recipe, seed);
        if (draft.Complete() is not { } level)
            return Reject("a container starts complete");
        var plan = BoardPlan.Of(level);
        if (Solver.FindMinSlots(plan, SearchLimit) is not { } least)
            return Reject("the search finds no solution");
        if (Rating.Rate(plan, MaxSlots, Bot.Hasty, Games, seed) < EnoughForAll)
            return Reject("it has dead ends however long the conveyor is");

        var (slotCount, cost) = FindSlots(recipe, plan, least, level.ConveyorSegments.Count, seed);
        if (slotCount == 0 || Solver.Solve(plan, slotCount - 1, SearchLimit, wholeGroups: true) is not { } solution)
            return Reject("no number of conveyor slots suits it");
        level.SetSlots(slotCount);
        var dressing = new Dressing(draft, plan, slotCount - 1, solution);
        // An obstacle may give way earlier than the cover that stood in for it.
        if (recipe.IsForgiving && Solver.CanLose(new(BoardPlan.Of(level), slotCount), SafeTaps))
            return Reject("the first taps can lose it");
        foreach (var ingredient in recipe.Ingredients.OrderBy(ingredient => ingredient.Stage))
            if (!ingredient.Dress(dressing))
                return Reject($"the layout leaves no room for '{ingredient.Name}'");
        Tidying.Apply(level);
        return new(level, plan, solution) { Cost = cost + dressing.Penalty, Penalty = dressing.Penalty };

        DressedLevel? Reject(string reason)
        {
            reject(reason);
            return null;
        }
    }

    /// <summary>Returns the number of conveyor slots that suits the recipe best, or 0 if none does, and its cost.</summary>
    static (int Slots, float Cost) FindSlots(Recipe recipe, BoardPlan plan, int least, int segments, int seed)
    {
        var best = (Slots: 0, Cost: float.MaxValue);
        // The game may remove one slot later.
        for (var slots = Math.Max(least + 1, (int)(segments * MinDensity)); slots <= segments * MaxDensity; slots++)
        {
            if (recipe.IsForgiving && Solver.CanLose(new(plan, slots), SafeTaps))
                continue;
            var hasty = Rate(Bot.Hasty, Games);
            var cost = CostOf(recipe, Rate(Bot.Thoughtless, Games), hasty, (float)slots / segments);
            if (recipe.IsDemanding && cost < best.Cost)
                cost += CostOfCareful(Rate(Bot.Careful, CarefulGames));
            if (cost < best.Cost)
                best = (slots, cost);
            if (hasty > recipe.Wins + FarOff)
                break;

            int Rate(Bot bot, int games) => Rating.Rate(plan, slots, bot, games, seed);
        }
        return best;
    }

    /// <summary>Rates the level again with new games, since the best of many was partly lucky.</summary>
    public DressedLevel Judge(Recipe recipe, int games)
    {
        const int FewTaps = 8,
            ManyTaps = 25,
            MaxSatisfyingTaps = 8;

        var cost = CostOf(
            recipe,
            Rate(Bot.Thoughtless),
            Rate(Bot.Hasty),
            (float)Level.AmountSlots / Level.ConveyorSegments.Count
        );
        cost += recipe.IsDemanding ? CostOfCareful(Rate(Bot.Careful)) : CostOfTraps(recipe, Rate(Bot.Careful));
        if (!recipe.IsEarly)
        {
            cost += 2 * Math.Max(0, Math.Max(FewTaps - Solution.Count, Solution.Count - ManyTaps));
            cost -= Math.Min(MaxSatisfyingTaps, CountSatisfyingTaps());
        }
        return this with { Cost = cost + Penalty };

        int Rate(Bot bot) => Rating.Rate(Plan, Level.AmountSlots, bot, games, seed: recipe.Number);
    }

    /// <summary>Rates the dressed level. An ingredient can turn the tap that looks best into a trap.</summary>
    public DressedLevel JudgeDressed(Recipe recipe, int games)
    {
        var plan = BoardPlan.Of(Level);
        var cost = Math.Abs(Rate(Bot.Hasty) - recipe.Wins) + Penalty / 2;
        cost = recipe.IsDemanding
            ? (cost + CostOfCareful(Rate(Bot.Careful))) / 2
            : cost + CostOfTraps(recipe, Rate(Bot.Careful));
        return this with { Cost = cost };

        int Rate(Bot bot) => Rating.Rate(plan, plan.SlotCount, bot, games, seed: 1);
    }

    static float CostOfCareful(int careful) =>
        3 * Math.Abs(careful - Math.Clamp(careful, MinCarefulIfDemanding, MaxCarefulIfDemanding));

    static int CostOfTraps(Recipe recipe, int careful) => Math.Max(0, (recipe.IsHard ? SureIfHard : Sure) - careful);

    /// <summary>
    /// Scores a level. After the first levels, careful play must beat random play, which should still win every other rest.
    /// </summary>
    static float CostOf(Recipe recipe, int thoughtless, int hasty, float density)
    {
        const int Gap = 35,
            OftenAtRandom = 55;

        var cost = Math.Abs(hasty - recipe.Wins) + 40 * Math.Max(0, GoodDensity - density);
        if (recipe.IsEasy)
            cost += Math.Max(0, OftenAtRandom - thoughtless);
        return recipe.IsEarly ? cost : cost + 0.4f * Math.Max(0, thoughtless + Gap - hasty);
    }

    /// <summary>
    /// Counts satisfying taps: those that deliver waiting blocks or complete several containers.
    /// </summary>
    int CountSatisfyingTaps()
    {
        var board = new Board(Plan, Level.AmountSlots - 1);
        var count = 0;
        foreach (var move in Solution)
        {
            var (riding, containers) = (board.BlocksOnConveyor, board.ContainersLeft);
            board.Tap(move);
            if (board.BlocksOnConveyor < riding)
                count++;
            if (board.ContainersLeft < containers - 1)
                count++;
        }
        return count;
    }
}
