/*
 * Runs one player's stay from a set of habits and records it in a diary. Play and Settle build a
 * Stay, run PlayDays and dispose of it. PlayDays sets the device's clock and calls Visit, which
 * launches the game, lets a Visitor play it and shuts it down through Leave. Install is the game's
 * setup callback and ties a new witness, the ledger and the claims to it. The diary, ledger,
 * claims and random source outlive single visits, so results can be compared across restarts.
 */
using Game.Items;

namespace Month;

/// <summary>Plays several visits a day on one device, and restarts the game for each.</summary>
sealed class Stay : IDisposable
{
    /// <summary>Few frames a second make the play fast. The levels' solutions hold at any rate.</summary>
    const double FrameSeconds = 1 / 10.0;

    const int MaxOccasions = 2;

    /// <summary>About the frames of a whole visit.</summary>
    const int MaxFuse = 3000;

    readonly Habits _habits;
    readonly Func<Diary, bool>? _until;
    /// <summary>
    /// Visits, servers and vandal draw from this one seeded source, so an added or reordered draw
    /// changes everything that a seed plays afterwards.
    /// </summary>
    readonly Random _random;
    readonly Diary _diary = new();
    readonly Ledger _ledger;
    readonly Claims _claims;
    readonly Servers? _servers;
    readonly Inspector? _inspector;
    readonly Installation _game;
    /// <summary>
    /// Null until Install first runs, which PlayDays relies on to tell a failed start from a failed
    /// visit.
    /// </summary>
    Witness _witness = null!;

    Stay(Habits habits, Func<Diary, bool>? until)
    {
        _until = until;
        _habits = habits;
        _random = new(habits.Seed);
        _ledger = new(_diary);
        _claims = new(_diary, _ledger);
        if (habits.Servers)
        {
            var vandal = new Vandal(_random);
            _servers = new(_random, vandal);
            _inspector = new(_diary, () => vandal.Last);
        }
        _game = new(Install) { IsQuiet = false, ToleratesErrors = habits.Servers };
    }

    bool MayHaveOtherSave => _witness.Windows.Contains("SynchroWindow");
    bool HasSeenEnough => _until?.Invoke(_diary) == true;

    /// <param name="until">Ends the stay early, also in the middle of a visit.</param>
    public static Diary Play(Habits habits, Action<string>? report = null, Func<Diary, bool>? until = null)
    {
        using var stay = new Stay(habits, until);
        stay.PlayDays(report);
        return stay._diary;
    }

    /// <summary>Returns the save folder of a player at the end of a stay, and the time.</summary>
    public static (Dictionary<string, byte[]> Files, DateTime Now) Settle(Habits habits)
    {
        using var stay = new Stay(habits, null);
        stay.PlayDays(null);
        return (stay._game.Files, stay._game.Device.Clock.UtcNow);
    }

    public void Dispose()
    {
        _inspector?.Dispose();
        _game.Dispose();
    }

    void Install(DependencyContainer project)
    {
        _witness = new(_diary, project);
        project.Bind(_witness).Eager();
        _ledger.Install(project);
        _claims.Install(project);
        // The offset is in hours, and .NET throws if it lies outside -14 to 14.
        Running<GameClock>.Service.Zone = TimeZoneInfo.CreateCustomTimeZone(
            "Month",
            TimeSpan.FromHours(_habits.Zone),
            null,
            null
        );
        _servers?.Install(project);
    }

    void PlayDays(Action<string>? report)
    {
        var clock = _game.Device.Clock;
        var morning = clock.UtcNow.AddDays(_habits.Wait);
        clock.Step = FrameSeconds;
        clock.UtcNow = morning;
        // The head start has a session of its own and quits before day 1. It runs outside the try
        // below, so a failure here ends the whole stay instead of becoming a complaint.
        if (_habits.Level > 1)
        {
            _game.Start().SkipTo(_habits.Level);
            _claims.Accept();
            _ledger.Check();
            _game.Quit();
        }

        for (var day = 1; day <= _habits.Days; day++, morning = morning.AddDays(1 + _habits.Away))
        {
            _diary.Day = day;
            var (level, prizes) = (_diary.Level, _claims.Prizes);
            // Laziness holds for all visits of a day, on about one day in eight, but not on the
            // first.
            var isLazy = day > 1 && _random.Next(8) == 0;
            for (var visit = 0; visit < _habits.Visits; visit++)
            {
                // A jump goes back by up to 71 hours or ahead by up to 959. It moves the morning
                // itself, so the later days shift too.
                if (_habits.Jumps && _random.Next(6) == 0)
                    morning = morning.AddHours(_random.Next(2) == 0 ? -_random.Next(72) : _random.Next(24 * 40));
                // Spreads the visits over 15 hours, each in the first half of its slot. With three
                // visits, the second starts 5 to 7.5 hours after the morning.
                var time = morning.AddHours(15.0 * (visit + _random.NextDouble() / 2) / _habits.Visits);
                // The last visit may have lasted beyond this one's time.
                if (_habits.Jumps || time > clock.UtcNow)
                    clock.UtcNow = time;
                try
                {
                    var summary = Visit(isLazy);
                    report?.Invoke($"Day {day}: {summary}");
                }
                catch (Exception ex) when (_witness != null) // Otherwise the game has never started.
                {
                    _diary.Complain(
                        $"Level {_diary.Level}, after {string.Join(", ", _witness.Windows.TakeLast(3))}: {ex}"
                    );
                    // Gives up only the rest of this day; the next day launches the game again.
                    break;
                }
                if (HasSeenEnough)
                    return;
            }
            // A day needs both a new level and a new prize to pass.
            if (!_habits.HasFaults && (_diary.Level == level || _claims.Prizes == prizes))
                _diary.Complain(
                    $"The day at level {level} was empty: {(_diary.Level == level ? "no win" : "no prize")}"
                );
        }
    }

    string Visit(bool isLazy)
    {
        // The diary keeps the homecomings of the whole stay, so skipping this many leaves those of
        // this visit.
        var homecomings = _diary.Homecomings.Count;
        var player = _game.Launch();
        try
        {
            var visitor = new Visitor(player, _habits, _diary, _witness, _random) { IsLazy = isLazy };
            visitor.WaitForStart();
            Audit();
            _ledger.Check();
            visitor.Acted += Audit;
            // Visitor.Play loops only while the fuse is above 0, so this ends the visit after the
            // current action. It is subscribed after Audit and thus judges a diary that is already
            // up to date.
            visitor.Acted += () => visitor.Hand.Fuse = HasSeenEnough ? 0 : visitor.Hand.Fuse;
            visitor.Arrived += _claims.CheckArrival;
            _claims.Gained = _habits.Kills ? () => ShortenFuse(visitor.Hand) : null;
            if (_habits.Kills)
                visitor.Hand.Fuse = _random.Next(MaxFuse);
            // With Levels at 3 the draw is 2 to 5, capped to 2 or 3; with Levels at 8 it is 2 to
            // 8.
            visitor.Play(levels: Math.Min(_habits.Levels, _random.Next(2, Math.Max(6, _habits.Levels + 1))));
            Audit();
            _ledger.Check();
            _witness.LookForFinishes();
            if (!_habits.HasFaults)
                _witness.LookForDelays();

            if (_habits is { Monkey: false, Servers: false })
                foreach (var busy in _diary.Homecomings.Skip(homecomings).Where(IsTooBusy))
                    _diary.Complain($"Too much came by itself on the way home: {busy}");
            // Reached only if nothing above threw, so Coins has one entry for each completed
            // visit.
            _diary.Level = player.Progression.GlobalLevelID + 1;
            _diary.Coins.Add(player.CountOf(GameItems.Coins));
            return $"level {_diary.Level}, {_diary.Coins[^1]} coins; "
                + $"came home to {string.Join("; ", _diary.Homecomings.Skip(homecomings))}";
        }
        finally
        {
            Leave();
        }
    }

    /// <summary>
    /// Lets a fair share of the kills fall into the moments after a win, a prize or an order, and most of these into
    /// the first second, in which the last animations of a won level play.
    /// </summary>
    void ShortenFuse(Hand hand)
    {
        // The inner draw gives a bound of 1 to 29 and the outer one a number below it, so about
        // seven in ten land under 10 frames, which is one second at FrameSeconds. Min keeps a fuse
        // that is already shorter.
        if (_random.Next(12) == 0)
            hand.Fuse = Math.Min(hand.Fuse, _random.Next(_random.Next(1, 30)));
    }

    static bool IsTooBusy(Homecoming home) => home.Occasions.Count > MaxOccasions;

    void Audit()
    {
        // Once set, the trust lasts for the rest of the visit, even if the window has closed.
        _ledger.TrustsBalances |= MayHaveOtherSave;
        _claims.Check();
        if (_ledger.TrustsBalances)
            _claims.Accept();
        if (_ledger.HasNews)
            _ledger.Check();
    }

    /// <summary>Stops the game, which throws if it has logged an error.</summary>
    void Leave()
    {
        // Assigns instead of adding, so trust carries into the next visit only if this one showed
        // the window.
        _ledger.TrustsBalances = MayHaveOtherSave;
        if (_habits.Kills)
        {
            _claims.NoteKill();
            _ledger.IsClosed = true;
            _diary.Kills++;
            _game.Kill();
        }
        _game.Quit();
    }
}
