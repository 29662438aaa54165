using Kernel.Level;

namespace Levels.Refereeing;

/// <summary>Whether what the game has said about a level's end is true.</summary>
enum Ruling
{
    Won,
    Lost,

    /// <summary>The level was called lost, but taps still win it.</summary>
    FalseLoss,

    /// <summary>The game was sure of a win and took no more taps, but the level was not won.</summary>
    FalseWin,

    /// <summary>
    /// The player found nothing more to tap, and the search no way to win, but the game goes on. Often something can still be
    /// opened in vain.
    /// </summary>
    Silence,

    /// <summary>The player stopped too early.</summary>
    GaveUp,
}

/// <summary>Watches games, and rules on how they end.</summary>
static class Referee
{
    const int LongestFinish = 60 * Match.Second,
        Tries = 4,
        PatientTries = 14;

    /// <summary>Two games of each kind of player.</summary>
    public static IReadOnlySet<int> FewSeeds { get; } = Enumerable.Range(1, 6).ToHashSet();

    /// <summary>Lets a player play a level. The seed decides everything, so that the game can be watched again.</summary>
    public static Ruling Watch(LevelData level, int seed)
    {
        using var match = new Match(level, seed);
        new Contestant(match, seed).Play();
        return Rule(match);
    }

    public static Ruling Rule(Match match)
    {
        var level = match.Level;
        if (level.FastMode)
        {
            for (var end = match.Step + LongestFinish; level.Locked == LockedValue.None && match.Step < end; )
                match.Next();
            return match.IsWon ? Ruling.Won : Ruling.FalseWin;
        }
        if (match.IsWon)
            return Ruling.Won;
        if (level.Locked == LockedValue.LoseBomb)
            return Ruling.Lost;
        var goesOn = level.Locked == LockedValue.None;
        var canWin = new WinSearch(match).Run(goesOn ? PatientTries : Tries);
        return goesOn
            ? canWin
                ? Ruling.GaveUp
                : Ruling.Silence
            : canWin
                ? Ruling.FalseLoss
                : Ruling.Lost;
    }
}
