using Game.Items;

namespace Month;

/// <summary>Plays several visits a day on one device, and restarts the game for each.</summary>
static class Stay
{
    /// <summary>Few frames a second make the play fast. The levels' solutions hold at any rate.</summary>
    const double FrameSeconds = 1 / 20.0;

    public static Diary Play(Habits habits, Action<string>? report = null)
    {
        var (diary, random) = (new Diary(), new Random(habits.Seed));
        var vandal = new Vandal(random);
        var servers = habits.Servers ? new Servers(random, vandal) : null;
        using var inspector = servers == null ? null : new Inspector(diary, () => vandal.Last);
        using var game = new Installation(Install) { IsQuiet = false, ToleratesErrors = habits.Servers };
        var clock = game.Device.Clock;
        var morning = clock.UtcNow.AddDays(habits.Wait);
        clock.Step = FrameSeconds;
        clock.UtcNow = morning;
        if (habits.Level > 1)
            game.Start().SkipTo(habits.Level);

        for (var day = 1; day <= habits.Days; day++, morning = morning.AddDays(1))
        for (var visit = 0; visit < habits.Visits; visit++)
        {
            if (habits.Jumps && random.Next(6) == 0)
                morning = morning.AddHours(random.Next(2) == 0 ? -random.Next(72) : random.Next(24 * 40));
            game.Quit();
            clock.UtcNow = morning.AddHours(15.0 * (visit + random.NextDouble() / 2) / habits.Visits);
            diary.Windows.Clear();
            try
            {
                var summary = Visit(game, habits, diary, random);
                report?.Invoke($"Day {day}: {summary}");
            }
            catch (Exception ex)
            {
                diary.Complain(
                    $"Day {day}, level {diary.Level}, after {string.Join(", ", diary.Windows.TakeLast(3))}: {ex}"
                );
                break;
            }
        }
        return diary;

        void Install(Container project)
        {
            project.Bind(diary).Eager();
            Running<GameClock>.Service.Zone = TimeZoneInfo.CreateCustomTimeZone(
                "Month",
                TimeSpan.FromHours(habits.Zone),
                null,
                null
            );
            servers?.Install(project);
        }
    }

    static string Visit(Installation game, Habits habits, Diary diary, Random random)
    {
        diary.IsKilled = false;
        var player = game.Launch();
        try
        {
            var visitor = new Visitor(player, habits, diary, random);
            visitor.Arrive();
            diary.CheckCoins(player);
            visitor.Play(levels: random.Next(2, 6), actions: habits.Kills ? random.Next(120) : int.MaxValue);
            diary.CheckCoins(player);
            diary.Level = player.Progression.GlobalLevelID + 1;
            return $"level {diary.Level}, {player.CountOf(GameItems.Coins)} coins; greeted by {string.Join(", ", visitor.Announcements)}";
        }
        finally
        {
            // Stopping the game throws if it has logged an error.
            diary.IsKilled = habits.Kills;
            if (habits.Kills)
                game.Kill();
            game.Quit();
        }
    }
}
