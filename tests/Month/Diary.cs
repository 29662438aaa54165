namespace Month;

/// <summary>What a player has met and complained of over all visits.</summary>
sealed class Diary
{
    public List<string> Complaints { get; } = [];

    /// <summary>Receives each complaint at once.</summary>
    public Action<string>? Report { get; init; }

    /// <summary>What was met, under the names of <see cref="Repertoire"/>.</summary>
    public SortedSet<string> Met { get; } = [];

    public List<Homecoming> Homecomings { get; } = [];

    /// <summary>The coins at the end of each visit.</summary>
    public List<int> Coins { get; } = [];

    /// <summary>The coins earned or, if negative, spent, by the source of the transactions.</summary>
    public Dictionary<string, int> Earnings { get; } = [];

    /// <summary>The boosters earned or, if negative, spent, by the source of the transactions.</summary>
    public Dictionary<string, int> Boosters { get; } = [];

    public List<Attempt> Attempts { get; } = [];

    /// <summary>The minutes until the next life, for each visit that ended for want of one.</summary>
    public List<int> Waits { get; } = [];

    /// <summary>For each event that could have opened, the visits that have ended without it.</summary>
    public Dictionary<string, int> Unopened { get; } = [];

    /// <summary>How far each run of an event came, from 0 to 1.</summary>
    public Dictionary<string, double> Progress { get; } = [];

    /// <summary>How often each control was pressed.</summary>
    public Dictionary<string, int> Presses { get; } = [];

    /// <summary>The level on the play button at the end of the last visit.</summary>
    public int Level { get; set; }

    public int Kills { get; set; }

    /// <summary>The day of the stay, from 1, or 0 outside a stay.</summary>
    public int Day { get; set; }

    /// <summary>Notes a complaint, unless it was noted on an earlier day.</summary>
    public void Complain(string complaint)
    {
        if (Complaints.Exists(earlier => earlier.EndsWith(complaint)))
            return;
        Complaints.Add(Day > 0 ? $"Day {Day}: {complaint}" : complaint);
        Report?.Invoke(Complaints[^1]);
    }
}

/// <summary>One attempt at a main level. After a loss, the player may play on and still win.</summary>
sealed record Attempt(int Level, string Player)
{
    public bool IsLost { get; set; }
    public bool IsWon { get; set; }

    public void End(bool isWon)
    {
        IsWon |= isWon;
        IsLost |= !isWon;
    }
}

/// <summary>What met the player on one return to the home screen, until the next level could be played.</summary>
sealed class Homecoming
{
    public int Day { get; set; }
    public int Level { get; set; }

    /// <summary>The windows and tutorials that came by themselves, apart from results and prizes.</summary>
    public List<string> Announcements { get; } = [];

    public List<string> Results { get; } = [];

    /// <summary>
    /// The namespaces of the features that opened them all. The windows of one result, such as a league's, are one
    /// occasion.
    /// </summary>
    public HashSet<string> Occasions { get; } = [];

    /// <summary>The clicks for closing them, and the one on the play button.</summary>
    public int Clicks { get; set; } = 1;

    public override string ToString() =>
        $"level {Level}, {Clicks} clicks: {string.Join(", ", Announcements)}"
        + (Results.Count > 0 ? $" after {string.Join(", ", Results)}" : "");
}
