namespace Game.Meta.LiveOps;

/// <summary>Divides a score into stages. Stage 0 runs from no points to the first threshold.</summary>
/// <param name="points">The total score at which each stage is completed, in ascending order.</param>
public sealed class Ladder(IReadOnlyList<int> points)
{
    public int Count => points.Count;
    public int Total => StartOf(Count);

    /// <summary>Creates a ladder from the points that each stage takes by itself.</summary>
    public static Ladder OfSteps(IEnumerable<int> steps)
    {
        var total = 0;
        return new([.. steps.Select(step => total += step)]);
    }

    /// <summary>Returns the number of completed stages, which is also the index of the current one.</summary>
    public int StageOf(int score) => points.Count(threshold => threshold <= score);

    public int StartOf(int stage) => stage == 0 ? 0 : points[stage - 1];

    public int EndOf(int stage) => points[stage];

    /// <summary>Returns the points earned and needed within the current stage. Past the end, the last stage is full.</summary>
    public (int Earned, int Needed) PointsOf(int score)
    {
        if (Count == 0)
            return (0, 0);
        var stage = Math.Min(StageOf(score), Count - 1);
        var needed = EndOf(stage) - StartOf(stage);
        return (Math.Clamp(score - StartOf(stage), 0, needed), needed);
    }

    /// <summary>Returns the progress within the current stage, from 0 to 1.</summary>
    public float ProgressOf(int score) =>
        PointsOf(score) is (var earned, > 0 and var needed) ? (float)earned / needed : 1;

    /// <summary>Returns the stages on the way from one score to a higher one, up to the stage that holds it.</summary>
    public IEnumerable<StageProgress> GetProgressDelta(int previous, int current)
    {
        for (var stage = StageOf(previous); stage < Count; stage++)
        {
            var needed = EndOf(stage) - StartOf(stage);
            yield return new(stage, Math.Clamp(current - StartOf(stage), 0, needed), needed);
            if (current < EndOf(stage))
                break;
        }
    }
}

/// <param name="Current">The points earned within the stage.</param>
/// <param name="Target">The points that complete it.</param>
public readonly record struct StageProgress(int StageIndex, int Current, int Target)
{
    public bool Completed => Current >= Target;
}
