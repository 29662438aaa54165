namespace Game.Competitions.Leaderboards;

/// <summary>Reads the replies of the leaderboard service. A reply that cannot be read gives <c>null</c>.</summary>
static class LeaderboardReplies
{
    public static Leaderboard? Parse(string text)
    {
        try
        {
            return Json.Parse(text).ContainsKey("data") ? Json.Deserialize<Leaderboard>(text) : null;
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>Returns a leaderboard that has only the top boards and their users.</summary>
    public static Leaderboard? ParseGlobalTop(string text)
    {
        try
        {
            if (Json.Deserialize<GlobalTopResponse>(text) is not { } response)
                return null;
            var leaderboard = new Leaderboard { AdditionalTopUsers = response.Users ?? [] };
            AddBoard(leaderboard, Leaderboard.GLOBAL_TOP, response.GlobalTop);
            AddBoard(leaderboard, Leaderboard.COUNTRY_TOP, response.CountryTop);
            return leaderboard;
        }
        catch (Exception)
        {
            Log.Warning($"[Leaderboard] Parse global top FAILURE - EXCEPTION\n{text}");
            return null;
        }
    }

    static void AddBoard(Leaderboard leaderboard, string name, GlobalTopEntry? entry)
    {
        if (entry?.Top == null)
            return;
        var board = new Board();
        foreach (var (user, score) in entry.Top)
            board.Add(user, score.LevelsCompleted);
        leaderboard.AdditionalTopData[name] = board;
    }

    sealed record GlobalTopResponse(
        GlobalTopEntry? GlobalTop,
        GlobalTopEntry? CountryTop,
        Dictionary<string, User>? Users
    );

    sealed record GlobalTopEntry(Dictionary<string, GlobalTopScore>? Top);

    sealed record GlobalTopScore(int LevelsCompleted);
}
