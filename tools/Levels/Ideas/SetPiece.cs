using Kernel.Blocks;
using Kernel.Level;
using Levels.Judging;
using Levels.Making;
using Levels.Making.Ingredients;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Ideas;

/// <summary>Fills a picture made of containers with blocks, and exchanges them until it takes thought to the end.</summary>
sealed class SetPiece(Recipe recipe)
{
    const int Parallelism = 3,
        DealsPerClimb = 50,
        Starts = 50,
        Patience = 160,
        MinSlots = 6,
        MaxSlots = 12,
        GlanceGames = 12,
        ThoughtfulGames = 4,
        Games = 240,
        LossGames = 3,
        SearchLimit = 250,
        Explained = 3;

    readonly Dealer _dealer = new(recipe.Layout);

    /// <summary>How often the thoughtful player must win.</summary>
    readonly int _least = Fairness.MinWins(
        recipe.Layout.Spots.Any(spot => spot.Features.Any(feature => feature.Ingredient is Bomb))
    );

    sealed record Filling(string[] Holds, int Slots, double Cost);

    // What is wanted of a picture. Players are rated in percent of their games, stakes and tail in percent of the taps.
    static readonly Wanted Slots = Wanted.AtLeast(7, weight: 3),
        Thoughtless = Wanted.AtMost(15),
        Thoughtful = Wanted.AtLeast(100, weight: 1.5),
        Stakes = Wanted.AtLeast(40, weight: 1.5),
        Tail = Wanted.AtMost(20, weight: 0.6),
        Delay = Wanted.AtMost(0, weight: 4);

    readonly Wanted _hasty = Wanted.AtMost(recipe.Wins, weight: 2),
        _careful = Around(100 - 15 * recipe.Chapter, leeway: 20),
        _taps = Around(TapsOf(recipe), leeway: 3, weight: 4),
        _groups = new(0.5 * TapsOf(recipe), 0.7 * TapsOf(recipe), Weight: 6);

    /// <summary>The last picture of a chapter takes longest.</summary>
    static int TapsOf(Recipe recipe) =>
        recipe.IsLastOfChapter ? 22
        : recipe.IsForgiving ? 12
        : 18;

    static Wanted Around(int value, int leeway, double weight = 1) => new(value - leeway, value + leeway, weight);

    /// <param name="attempts">How long to search: a climb for every fifty.</param>
    /// <param name="explain">Called with the reason if the result is <c>null</c>.</param>
    public (LevelData Level, Proof Proof)? Find(int seed, int attempts, Action<string> explain)
    {
        var levels = Enumerable
            .Range(0, Math.Max(1, attempts / DealsPerClimb))
            .AsParallel()
            .WithDegreeOfParallelism(Parallelism)
            .Select(climb => Climb(new((seed * 1000 + recipe.Number) * 1000 + climb)))
            .OfType<Filling>()
            .Select(filling => (Level: Build(filling.Holds, filling.Slots), filling.Cost))
            // Climbing has time for a few games only, which hardly tell how late a mistake shows.
            .OrderBy(entry => entry.Cost + Delay.CostOf(Growth.FindDelay(BoardPlan.Of(entry.Level))))
            .Select(entry => entry.Level)
            .ToList();
        var reasons = new List<string>();
        foreach (var level in levels)
        {
            var rating = Rating.Of(BoardPlan.Of(level), Games, seed: 3);
            if (rating.Thoughtful < _least)
                reasons.Add($"the players win {rating}");
            else if (Prover.Find(level) is { } proof)
                return (level, proof);
            else
                reasons.Add("the game does not confirm the solution");
        }
        explain(string.Join(", ", reasons.Take(Explained)));
        return null;
    }

    /// <summary>Exchanges blocks of a promising deal as long as that improves it.</summary>
    Filling? Climb(Random random)
    {
        const int Deals = 1000,
            SlotsChange = 8;
        Filling? best = null;
        var deals = Enumerable.Range(0, Deals).Select(_ => _dealer.Deal(random)).OfType<string[]>().ToList();
        foreach (var deal in deals.OrderBy(CostOfLook).Take(Starts))
            Try(deal, random.Next(MinSlots, MinSlots + 3));
        for (var idle = 0; best != null && idle < Patience; idle++)
        {
            var change = random.Next(SlotsChange) == 0 ? random.Next(-1, 2) : 0;
            if (
                _dealer.Vary(best.Holds, random) is { } deal
                && Try(deal, Math.Clamp(best.Slots + change, MinSlots, MaxSlots))
            )
                idle = 0;
        }
        return best;

        bool Try(string[] deal, int slots)
        {
            var limit = best?.Cost ?? double.MaxValue;
            if (CostsOf(deal, slots).SumUpTo(limit) is var cost && cost >= limit)
                return false;
            best = new(deal, slots, cost);
            return true;
        }
    }

    /// <summary>Scores how the picture looks, and how many groups there are to tap.</summary>
    double CostOfLook(string[] holds) =>
        _dealer.CostOfLook(holds) + _groups.CostOf(Containers(holds).Sum(container => container.Groups().Count));

    /// <summary>Returns the costs of a deal, those that are quickly known first.</summary>
    IEnumerable<double> CostsOf(string[] holds, int slots)
    {
        const int Lost = 150,
            Unforgiving = 100,
            Borrowing = 50,
            LateTrap = 25;
        yield return CostOfLook(holds);
        yield return Slots.CostOf(slots);
        var plan = BoardPlan.Of(Build(holds, slots));
        yield return _hasty.CostOf(Rate(Bot.Hasty, GlanceGames));
        yield return Thoughtless.CostOf(Rate(Bot.Thoughtless, GlanceGames));
        yield return _careful.CostOf(Rate(Bot.Careful, GlanceGames));
        yield return Thoughtful.CostOf(Rate(Bot.Thoughtful, ThoughtfulGames));
        var course = Course.Of(plan);
        if (course.Taps == 0)
        {
            yield return Lost;
            yield break;
        }
        yield return _taps.CostOf(course.Taps);
        yield return course.EndsWithTrap ? LateTrap : 0;
        yield return course.Borrows ? Borrowing : 0;
        yield return RateSilence(Bot.Hasty);
        yield return RateSilence(Bot.Careful);
        if (!recipe.IsForgiving)
        {
            var verdict = Judge.Weigh(plan, games: 1, seed: 1);
            yield return Stakes.CostOf(verdict.Stakes);
            yield return Tail.CostOf(100 * verdict.Tail / verdict.Taps);
            yield return Delay.CostOf(Growth.FindDelay(plan, LossGames, SearchLimit));
        }
        else if (Solver.CanLose(new(plan, slots), DressedLevel.SafeTaps))
            yield return Unforgiving;

        int Rate(Bot player, int games) => Rating.Rate(plan, slots, player, games, seed: 1);

        int RateSilence(Bot player) => Rating.RateSilence(plan, slots, player, GlanceGames, seed: 1);
    }

    LevelData Build(string[] holds, int slots)
    {
        var containers = Containers(holds);
        var sketch = new Sketch(slots, containers) { Extras = [.. recipe.Layout.Extras, .. Painter.For(containers)] };
        var cylinders = sketch.Cylinders;
        var palette = Dealer
            .Letters.Index()
            .ToDictionary(
                letter => letter.Item,
                letter => new BlockKey(
                    letter.Index,
                    cylinders.Contains(letter.Item) ? BlockShape.Cylinder : BlockShape.Box
                )
            );
        return new SketchWriter(sketch, palette).Write(recipe.Layout.Ring);
    }

    List<SketchContainer> Containers(string[] holds)
    {
        var containers = new List<SketchContainer>();
        foreach (var (spot, blocks) in recipe.Layout.Spots.Zip(holds))
            containers.Add(
                new()
                {
                    Name = $"{containers.Count + 1}",
                    Size = spot.Size,
                    Wants = Dealer.WantedBy(spot),
                    Holds = blocks,
                    Below = spot.Layer == 0 ? null : containers.Last(other => other.Layer == spot.Layer - 1),
                    Features = [.. spot.Features],
                    Position = spot.Position,
                    Rotation = spot.Rotation,
                }
            );
        return containers;
    }
}
