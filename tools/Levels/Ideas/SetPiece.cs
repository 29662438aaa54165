using Kernel.Blocks;
using Kernel.Level;
using Levels.Judging;
using Levels.Making;
using Levels.Proofs;
using Levels.Search;

namespace Levels.Ideas;

/// <summary>Fills a picture made of containers with blocks, and improves the deal until thinking pays.</summary>
sealed class SetPiece(Recipe recipe)
{
    const string Bomb = "bomb";

    const int Parents = 12,
        Rounds = 12,
        Promising = 60,
        Finalists = 8,
        Parallelism = 3,
        MinSlots = 6,
        GoodSlots = 8,
        MaxSlots = 16,
        GlanceGames = 30,
        ThoughtfulGames = 6,
        Games = 60,
        MaxThoughtless = 25,
        Noise = 10,
        Hopeless = 200,
        Explained = 3;

    readonly Dealer _dealer = new(recipe.Layout);

    /// <summary>How often the thoughtful player must win.</summary>
    readonly int _least = Fairness.MinWins(
        recipe.Layout.Spots.Any(spot => spot.Features.Any(feature => feature.Kind == Bomb))
    );

    sealed record Candidate(string[] Holds, LevelData Level, double Cost);

    /// <param name="attempts">How many deals to look at, a fifth of them at random.</param>
    /// <param name="explain">Called with the reason if the result is <c>null</c>.</param>
    public (LevelData Level, Proof Proof, Verdict Verdict)? Find(int seed, int attempts, Action<string> explain)
    {
        var judged = Judged(Search(seed, attempts), level => Judge.Of(level, GlanceGames, seed: 2));
        var finalists = Judged(judged.Take(Finalists).Select(entry => entry.Candidate), level =>
                Judge.OfAll(level, Games, seed: 3)
            )
            .ToList();
        foreach (var (candidate, verdict) in finalists)
            if (IsWanted(verdict.Rating) && Prover.Find(candidate.Level) is { } proof)
                return (candidate.Level, proof, verdict);
        explain(
            finalists.Exists(entry => IsWanted(entry.Verdict.Rating))
                ? "the game confirms none of the solutions"
                : $"the players win {string.Join(", ", finalists.Select(entry => entry.Verdict.Rating).Take(Explained))}"
        );
        return null;
    }

    /// <summary>Improves deals in small steps. Returns all that were among the best at some time.</summary>
    List<Candidate> Search(int seed, int attempts)
    {
        var best = Try(attempts / 5, seed, _dealer.Deal, double.MaxValue).Take(Parents).ToList();
        var promising = new List<Candidate>(best);
        for (var round = 1; round <= Rounds && best.Count > 0; round++)
        {
            var parents = best;
            best =
            [
                .. Try(
                        attempts * 4 / 5 / Rounds,
                        seed + 1000 * round,
                        random => _dealer.Vary(parents[random.Next(parents.Count)].Holds, random),
                        parents[^1].Cost
                    )
                    .Concat(parents)
                    .OrderBy(candidate => candidate.Cost)
                    .DistinctBy(candidate => string.Concat(candidate.Holds))
                    .Take(Parents),
            ];
            promising.AddRange(best);
        }
        return promising;
    }

    /// <summary>Judges the best candidates, and orders them also by what their taps decide.</summary>
    IEnumerable<(Candidate Candidate, Verdict Verdict)> Judged(
        IEnumerable<Candidate> candidates,
        Func<LevelData, Verdict> judge
    ) =>
        candidates
            .DistinctBy(candidate => string.Concat(candidate.Holds))
            .OrderBy(candidate => candidate.Cost)
            .Take(Promising)
            .AsParallel()
            .WithDegreeOfParallelism(Parallelism)
            .Select(candidate => (Candidate: candidate, Verdict: judge(candidate.Level)))
            .ToList()
            .OrderBy(entry =>
                _dealer.CostOfLook(entry.Candidate.Holds) + CostOf(entry.Verdict, entry.Candidate.Level.AmountSlots)
            );

    bool IsWanted(Rating rating) => rating.Thoughtful >= _least && rating.Hasty <= recipe.Wins + Noise;

    double CostOf(Verdict verdict, int slots)
    {
        const int MaxStakes = 60,
            MinTaps = 10,
            MaxTaps = 16;
        const double IdleMechanic = 25;
        return CostOf(verdict.Rating, slots)
            - 0.8 * Math.Min(MaxStakes, verdict.Stakes)
            + 3 * Math.Max(0, verdict.Tail - verdict.Taps / 3)
            + 4 * (Math.Max(0, MinTaps - verdict.Taps) + Math.Max(0, verdict.Taps - MaxTaps))
            + IdleMechanic * verdict.Mechanics.Values.Count(matters => !matters);
    }

    double CostOf(Rating rating, int slots) =>
        3 * Math.Max(0, _least - rating.Thoughtful)
        + 1.5 * Math.Abs(rating.Careful - (recipe.IsDemanding ? recipe.CarefulWins : _least))
        + Math.Max(0, rating.Hasty - recipe.Wins)
        + 0.5 * Math.Max(0, rating.Thoughtless - MaxThoughtless)
        + 4 * Math.Max(0, GoodSlots - slots);

    /// <summary>Returns the candidates of many deals that cost less than the limit, the best first.</summary>
    IOrderedEnumerable<Candidate> Try(int count, int seed, Func<Random, string[]?> deal, double limit) =>
        Enumerable
            .Range(0, count)
            .AsParallel()
            .WithDegreeOfParallelism(Parallelism)
            .Select(i => deal(new((seed * 1000 + recipe.Number) * 1000 + i)) is { } holds ? Glance(holds, limit) : null)
            .OfType<Candidate>()
            .ToList()
            .OrderBy(candidate => candidate.Cost);

    /// <summary>Builds the level with the conveyor that suits it best.</summary>
    Candidate? Glance(string[] holds, double limit)
    {
        var level = Build(holds);
        var plan = BoardPlan.Of(level);
        var look = _dealer.CostOfLook(holds);
        Candidate? best = null;
        for (var slots = MinSlots; slots <= MaxSlots; slots++)
        {
            var hasty = Play(Bot.Hasty, GlanceGames);
            if (hasty > recipe.Wins + Noise)
                return best ?? new(holds, level, look + Hopeless + hasty);
            if (recipe.IsForgiving && Solver.CanLose(new(plan, slots), Making.Candidate.SafeTaps))
                continue;
            // The slowest player only where he can still improve the result.
            var rating = new Rating(Play(Bot.Thoughtless, GlanceGames), hasty, Play(Bot.Careful, GlanceGames), 100);
            if (look + CostOf(rating, slots) >= limit)
                continue;
            rating = rating with { Thoughtful = Play(Bot.Thoughtful, ThoughtfulGames) };
            if (look + CostOf(rating, slots) >= limit)
                continue;
            limit = look + CostOf(rating, slots);
            SketchWriter.SetSlots(level, slots);
            best = new(holds, level, limit);

            int Play(Bot bot, int games) => Rating.Rate(plan, slots, bot, games, seed: 1);
        }
        return best;
    }

    LevelData Build(string[] holds)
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
        var paint =
            from container in containers
            from feature in container.Features
            where feature.Kind == "gray"
            from cell in feature.Cells
            orderby container.Holds[cell]
            select container.Holds[cell];
        var bombs =
            from container in containers
            from feature in container.Features
            where feature.Kind == Bomb
            from cell in feature.Cells
            select container.Holds[cell];
        var palette = Dealer
            .Letters.Index()
            .ToDictionary(
                letter => letter.Item,
                letter => new BlockKey(letter.Index, bombs.Contains(letter.Item) ? BlockShape.Cylinder : BlockShape.Box)
            );
        var sketch = new Sketch(MinSlots, containers, string.Concat(paint)) { Extras = recipe.Layout.Extras };
        return new SketchWriter(sketch, palette).Write(recipe.Layout.Ring);
    }
}
