namespace Game.Progression;

/// <summary>Picks levels to replay once all are won, keeping the hard rhythm and avoiding recent ones.</summary>
public sealed class LoopLevels(IProgressionConfig config)
{
    const int Draws = 100;

    /// <summary>The log reports this number minus the draws that were left.</summary>
    const int StepsOffset = 51;

    /// <summary>Every fifth level of the sequence is hard.</summary>
    const int HardPlaces = 5;

    public bool IsHard(int globalLevelID)
    {
        var number = globalLevelID + 1;
        return number >= config.HardLevelStart
            && (config.HardLevelStep == 0 ? number == 0 : number % config.HardLevelStep == 0);
    }

    /// <summary>Picks the next level. The result depends only on the arguments.</summary>
    /// <param name="played">Recent levels, used only as a fallback. The last resort is the current level.</param>
    public (int Level, int Steps) Choose(
        int current,
        int globalLevelID,
        int total,
        IReadOnlyList<int> played,
        Func<int, ILevelInfo?> infoOf
    )
    {
        var random = new Random(globalLevelID);
        var from = config.LoopStart + 1;
        var wantsHard = IsHard(globalLevelID);
        var fallback = current;
        for (var draw = 0; draw < Draws; draw++)
        {
            var level = Candidate(random.Next(from, Math.Max(from, total)), from, wantsHard);
            var info = infoOf(level);
            if (info?.Difficulty != (wantsHard ? Difficulty.Hard : Difficulty.Normal))
            {
                Log.Info($"[ProgressionLevel] Wrong select next CurrentLayout={current + 1} => NextLayout={level + 1}");
                continue;
            }
            if (!info.CanLooped)
                continue;
            if (!played.Contains(level))
                return (level, StepsOffset - (Draws - draw));
            fallback = level;
        }
        return (fallback, StepsOffset);
    }

    int Candidate(int drawn, int from, bool wantsHard)
    {
        if (!wantsHard)
            return IsHard(drawn) ? drawn - 1 : drawn;
        var place = drawn / HardPlaces * HardPlaces;
        return (place == from ? place + HardPlaces : place) - 1;
    }
}
