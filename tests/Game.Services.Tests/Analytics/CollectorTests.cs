/*
 * Follows analytics lines from the game to a loopback server, across consent, restarts, kills,
 * failed uploads, full disks and damaged files. Installation keeps the game's files between runs,
 * while Install gives the game a new server in place of the previous one. Collect splits each
 * accepted batch into lines and adds them to _received, which spans all runs of a test, so order
 * and numbering can be checked over restarts. Setting _isDown makes uploads fail, which forces
 * lines to wait in the queue files.
 */
using System.Web;
using Game.Services.Analytics;
using Xunit;

namespace Game.Services.Tests.Analytics;

public sealed class CollectorTests : IDisposable
{
    /// <summary>
    /// Steps after which the tests expect the lines logged before to have been uploaded.
    /// </summary>
    const int Upload = 130;

    readonly Installation _game;
    readonly List<(string App, string User, string Line)> _received = [];
    /// <summary>
    /// Stays null until a launch calls Install, hence the null check in Dispose for a test that
    /// never launches _game.
    /// </summary>
    LoopbackServer _server = null!;
    bool _isDown;

    public CollectorTests() => _game = new(Install);

    QMX Qmx => _game.Host.Get<QMX>();
    IEnumerable<string> Lines => _received.Select(entry => entry.Line);
    /// <summary>
    /// Lines without an event field give null, which OfType drops.
    /// </summary>
    List<string> Events => [.. Lines.Select(line => Field(line, "event")).OfType<string>()];

    public void Dispose()
    {
        _game.Dispose();
        _server?.Dispose();
    }

    [Fact]
    public void The_shipped_game_asks_nothing_and_sends_nothing()
    {
        // A separate installation without Install, so it runs with the project's own bindings and
        // no loopback server.
        using var game = new Installation();
        game.WithoutConsent().Start();
        // More calls than may be held, so the count below shows the cap and not just the number of
        // events.
        for (var i = 0; i < 2100; i++)
            game.Host.Get<QMX>().LogEvent("test");
        game.Host.Step(200);

        Assert.Equal(QMXImpl.MaxHeldCalls, game.Host.Get<QMXImpl>().Held.Count);
        Assert.Equal(0, game.Host.Get<Transport>().TransferCount);
        Assert.DoesNotContain(game.Host.Lines, line => line.Contains("[Consent]"));
        game.Quit();
        // The names of the queue files and of QMX.json start with Q; none may be written without
        // consent.
        Assert.DoesNotContain(game.Files.Keys, file => file.StartsWith('Q'));
    }

    [Fact]
    public void Nothing_arrives_before_consent_and_then_a_played_level_arrives_in_order()
    {
        _game.WithoutConsent().Launch().Host.Step(300);
        // Escape must not pass for an answer to the consent question.
        _game.Host.Press(Key.Escape);
        _game.Host.Step(60);
        Assert.Empty(_server.Calls);

        _game.Host.Click("customgdpr.btn");
        _game.Player.WaitForStart();
        _game.Player.Win();
        _game.Host.Step(Upload);

        // Only the first three of these names are compared, because the next level may already
        // have started after the win.
        Assert.Equal(
            ["session_start", "level_start", "level_win"],
            Events.Where(name => name is "session_start" or "level_start" or "level_win").Take(3)
        );
        AssertNumberedWithoutGaps();
        Assert.Equal((Device.AppCode, _game.Host.Get<IProfileManager>().UserID), (_received[0].App, _received[0].User));
        _game.Start(); // The question is asked only once.
    }

    [Fact]
    public void A_line_has_the_fixed_format()
    {
        _game.Start();
        // Clears the parameters set during the start, so that the line below is fully known. The
        // keys are copied first because the loop changes the dictionary it reads.
        foreach (var key in _game.Host.Get<QMXImpl>().Parameters.Keys.ToList())
            Qmx.SetParameter(key, null);
        Qmx.SetParameters(new() { { "b", 1.5 }, { "a", true } });
        var now = TimeMachine.NowUnixSeconds();
        Qmx.LogEvent(
            "test",
            new()
            {
                { "z", "one\ntwo#is#three#os#four#os" },
                { "a", 2 },
                { "none", null },
                { "y", "" },
            }
        );
        _game.Host.Step(Upload);

        // The event's a=2 replaces the shared a=true, null is left out and the empty string is
        // kept. Shared parameters come sorted, the event's own in the order given. A line break,
        // "#is#" and "#os#" inside a value become spaces. The value's trailing "#os" gets a space
        // after it, since "#os" followed by "#is#" would contain "#os#" and cut the line in two.
        Assert.Matches(
            @"^qmx_g_seed=\d+#is#qmx_s_seed=\d+#is#qmx_s_id=1#is#qmx_a_id=\d+#is#"
                + $"timestamp_client={now}#is#a=2#is#b=1.5#is#eventType=logEvent#is#event=test#is#"
                + "z=one two three four#os #is#y=$",
            Lines.Single(line => line.Contains("event=test"))
        );
    }

    [Fact]
    public void After_a_kill_without_focus_the_next_start_sends_the_exit()
    {
        _game.Start();
        // Losing focus closes the session and is the last chance to save before the kill. The
        // level's exit goes to the cache file, is sent by the next run after its session_start,
        // and the file is then gone.
        _game.Host.Loop.Raise(ApplicationEvent.Unfocus);
        _game.Host.Step(Upload);
        _game.Kill();
        _game.Launch().Host.Loop.Raise(ApplicationEvent.Focus); // The window's first activation.
        _game.Player.WaitForStart();
        _game.Host.Step(Upload);

        Assert.Equal(
            ["session_start", "session_close", "session_start", "level_exit"],
            Events.Where(name => name.StartsWith("session_") || name == "level_exit")
        );
        Assert.False(_game.Has(DeferredAnalyticsManager.CACHE_FILE));
    }

    [Fact]
    public void A_level_that_began_without_focus_counts_as_left_after_a_kill()
    {
        // Focus is lost before the level begins, so no later focus event can prompt the saving of
        // its exit.
        _game.Launch().Host.Loop.Raise(ApplicationEvent.Unfocus);
        _game.Player.WaitForStart();
        _game.Host.Step(Upload);
        _game.Kill();
        _game.Start().Host.Step(Upload);

        Assert.Contains("level_exit", Events);
    }

    [Fact]
    public void A_reset_in_a_level_leaves_nothing_of_the_old_player()
    {
        _game.Start();
        ((CheatItem.Button)_game.Host.Control("!General", "Reset")).Execute(null);
        // Quitting normally saves state; after a reset it must not write the old player's files
        // again.
        _game.Quit();

        Assert.Empty(_game.Files.Keys);
    }

    [Fact]
    public void A_failed_upload_suspends_until_a_resume_and_nothing_is_lost_over_several_runs()
    {
        _isDown = true;
        for (var run = 0; run < 2; run++)
        {
            _game.Start();
            Qmx.LogEvent($"run_{run}");
            _game.Host.Step(Upload);
        }
        _isDown = false;
        // The server is back, but a failed upload stops further attempts until the game resumes,
        // so even three upload periods bring nothing.
        _game.Host.Step(3 * Upload);
        Assert.Empty(_received);

        _game.Host.Loop.Raise(ApplicationEvent.Resume);
        _game.Host.Step(Upload);
        Assert.Equal(["run_0", "run_1"], Events.Where(name => name.StartsWith("run_")));
        // Numbering goes on from the first run into the second, which shows that neither run lost
        // or repeated a line.
        AssertNumberedWithoutGaps();
        Assert.Equal("", _game.Read("Queue.0.txt"));
    }

    [Fact]
    public void A_line_recorded_during_an_upload_is_all_that_stays_queued()
    {
        _game.Start().Host.Step(Upload);
        // Keeps the upload of "first" unanswered, so "second" is recorded while it is under way.
        // When the reply arrives, only the lines that were sent may leave the queue.
        _server.IsPaused = true;
        Qmx.LogEvent("first");
        _game.Host.Step(Upload);
        Qmx.LogEvent("second");
        _server.IsPaused = false;
        _game.Host.Step(5);

        Assert.Equal("first", Events[^1]);
        Assert.EndsWith("event=second", Assert.Single(File.ReadAllLines(_game.PathOf("Queue.0.txt"))));
    }

    [Fact]
    public void A_full_queue_drops_its_oldest_lines_and_the_rest_survives_a_restart()
    {
        _isDown = true;
        _game.Start();
        // More lines than the queue holds. It is split into files and drops a whole file at a
        // time, so the loss is a block at the front and not single lines.
        for (var i = 0; i < 10_500; i++)
            Qmx.LogEvent("test", new() { { "n", i } });
        _game.Quit();
        Assert.Equal(5, _game.Files.Keys.Count(file => file.StartsWith("Queue.")));

        _isDown = false;
        _game.Start().Host.Step(Upload);
        var numbers = Lines.Select(line => Field(line, "n")).OfType<string>().Select(int.Parse).ToList();
        // The first file, which is dropped, also held the events of the start: a dozen for each campaign.
        Assert.InRange(numbers[0], 1500, 2000);
        // From the first number that survived up to 10,499 nothing may be missing or out of order.
        Assert.Equal(Enumerable.Range(numbers[0], 10_500 - numbers[0]), numbers);
        Assert.Single(_game.Files.Keys, file => file.StartsWith("Queue."));
    }

    [Fact]
    public void Lines_of_the_previous_user_are_never_sent_as_the_next_one()
    {
        _isDown = true;
        _game.Start();
        var user = _game.Host.Get<IProfileManager>().UserID;
        Qmx.LogEvent("old");
        _game.Host.Step(Upload);
        // Changing the user moves the unsent lines out of the queue into a backup, which keeps the
        // app code and user ID they were recorded under. The kill soon after proves that the
        // backup is already on disk.
        Qmx.Reinit("next", "seed");
        Assert.DoesNotContain("event=old", _game.Read("Queue.0.txt"));
        _game.Host.Step(5);
        _game.Kill();

        _isDown = false;
        _game.Start().Host.Step(Upload);
        var old = _received.Single(entry => entry.Line.EndsWith("event=old"));
        Assert.Equal(("zqv", user), (old.App, old.User));
        // The backup must go once it is delivered, or the next start would send it again.
        Assert.False(_game.Has(QMXService.QMX_BACKUP));
    }

    [Fact]
    public void Lines_recorded_on_a_full_disk_are_saved_when_there_is_room()
    {
        _isDown = true;
        _game.Start().Host.Step(Upload);
        _game.Host.Tolerate("No space left");
        _game.IsDiskFull = true;
        Qmx.LogEvent("full");
        // The line cannot be written now and has to be held in memory until there is room.
        _game.Host.Step(Upload);
        _game.IsDiskFull = false;
        _isDown = false;
        _game.Start().Host.Step(Upload);

        Assert.Contains("full", Events);
        AssertNumberedWithoutGaps();
    }

    /// <summary>
    /// Covers cut-off JSON, null and incomplete entries, zero bytes before a partial line, and a
    /// queue file with a stray number. The numbering check also fails if a damaged line is sent,
    /// because it would have no qmx_a_id or a repeated one.
    /// </summary>
    [Theory]
    [InlineData("QMX.json", "{\"qmx_g_seed\":")]
    [InlineData("Sessions.json", "[null,{\"ID\":\"x\"}]")]
    [InlineData("DeferredAnalytics.json", "[{}]")]
    [InlineData("Queue.0.txt", "\0\0\0\nqmx_g_seed=1#is#cut")]
    [InlineData("Queue.3.txt", "garbage")]
    public void A_damaged_file_stops_neither_the_game_nor_the_upload(string file, string text)
    {
        _game.Write(file, text);
        _game.Start().Host.Step(Upload);
        Assert.Contains("level_start", Events);
        AssertNumberedWithoutGaps();
    }

    /// <summary>
    /// Returns the text after "key=" or null if the line lacks the key: "b" in "a=2#is#b=1.5" gives
    /// "1.5". The '=' is part of the match, so "event" does not find "eventType".
    /// </summary>
    static string? Field(string line, string key) =>
        line.Split("#is#").FirstOrDefault(pair => pair.StartsWith(key + '='))?[(key.Length + 1)..];

    /// <summary>
    /// Line IDs must run 1, 2, 3 and so on in order of arrival, over all runs; a lost, repeated or
    /// reordered line breaks the sequence.
    /// </summary>
    void AssertNumberedWithoutGaps() =>
        Assert.Equal(
            Enumerable.Range(1, _received.Count).Select(id => $"{id}"),
            Lines.Select(line => Field(line, "qmx_a_id"))
        );

    void Install(DependencyContainer project)
    {
        _server?.Dispose();
        _server = new(Collect);
        _server.Install(project, QMXImpl.QMXServerURL);
    }

    Reply Collect(Call call)
    {
        // Refuses before anything is recorded, so a failed batch does not show up in _received and
        // its lines count once they are sent again.
        if (_isDown)
            return Reply.NotFound;
        var form = HttpUtility.ParseQueryString(call.Body);
        // Also fixes the order of the form's fields, not just their presence.
        Assert.Equal("appName user_id platform version batchParams", string.Join(' ', form.AllKeys));
        _received.AddRange(
            form["batchParams"]!.Split("#os#").Select(line => (form["appName"]!, form["user_id"]!, line))
        );
        return Reply.Text("");
    }
}
