namespace Month;

/// <summary>Who plays, from when, and what goes wrong around them.</summary>
sealed record Habits
{
    public int Seed { get; init; } = 1;

    /// <summary>How many players play, each with the next seed.</summary>
    public int Seeds { get; init; } = 1;

    /// <summary>How many of them play at a time.</summary>
    public int Jobs { get; init; } = 3;

    public int Days { get; init; } = 30;
    public int Visits { get; init; } = 3;

    /// <summary>The days of the calendar between two days of play.</summary>
    public int Away { get; init; }

    /// <summary>Whether the player always presses "Next" after a win, and so comes home only when the game leads there.</summary>
    public bool Hurries { get; init; }

    /// <summary>The most levels that a visit plays.</summary>
    public int Levels { get; init; } = 5;

    /// <summary>The level to begin with. The ones before it count as won.</summary>
    public int Level { get; init; } = 1;

    /// <summary>The days of the calendar that pass before the first visit.</summary>
    public int Wait { get; init; }

    /// <summary>Whether the player takes what the demo store offers.</summary>
    public bool Buys { get; init; }

    /// <summary>How many boosters the player spends on saving a level that is about to be lost.</summary>
    public int Rescues { get; init; }

    /// <summary>Whether each visit ends with a kill at a random moment.</summary>
    public bool Kills { get; init; }

    /// <summary>Whether the clock is sometimes moved back or far forward between visits.</summary>
    public bool Jumps { get; init; }

    /// <summary>Whether random clicks and keys are mixed into the play.</summary>
    public bool Monkey { get; init; }

    /// <summary>The hours by which the device's clock is ahead of Greenwich.</summary>
    public int Zone { get; init; }

    /// <summary>Whether the services are remote, and fail, stall and garble at times.</summary>
    public bool Servers { get; init; }

    /// <summary>If above 0, nobody plays: the game is handed so many damaged files, replies and links instead.</summary>
    public int Damage { get; init; }

    /// <summary>
    /// If above 0, every field of the campaigns, offers and saved records is changed in turn, for so many
    /// minutes a kind.
    /// </summary>
    public int Sweep { get; init; }

    /// <summary>The changes to each document that an earlier sweep has made.</summary>
    public int Skip { get; init; }

    /// <summary>The folder of a published game, which is killed in real windows instead.</summary>
    public string? Published { get; init; }

    /// <summary>How often to kill it.</summary>
    public int Rounds { get; init; } = 300;

    /// <summary>A part of the name of the only kind of input to damage.</summary>
    public string Only { get; init; } = "";

    /// <summary>The folder that receives a picture of each window when it is first met.</summary>
    public string? Pictures { get; init; }

    /// <summary>The file that receives the diary, in place of a printed summary.</summary>
    public string? Diary { get; init; }

    public bool HasFaults => Kills || Jumps || Monkey || Servers;

    /// <summary>Says why nothing would be played or damaged, or returns <c>null</c>.</summary>
    public string? FindFault()
    {
        if (new[] { Seeds, Jobs, Days, Visits, Levels, Level, Rounds }.Min() < 1)
            return "seeds, jobs, days, visits, levels, level and rounds start at 1";
        return Only != "" && Damage <= 0 && Sweep <= 0 ? "only=KIND needs damage or sweep" : null;
    }
}
