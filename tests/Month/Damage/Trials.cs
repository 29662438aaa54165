/*
 * Run prepares a saved game by playing some days, then repeats batches of each chosen kind until
 * its share of the trials is done. All batches but that of the level files start the game from
 * this prepared state, with one input or many damaged, and let the inspector judge what is logged.
 * Guard surrounds each batch with a time limit, reports its exceptions and quits the game. Prepare
 * has to come first, since it sets the files, the time and the level that the batches start from
 * or compare with. The subject and the vandal's last damage tell in a complaint what the game was
 * given.
 */
using System.Diagnostics;
using System.Text;
using Engine.Testing;
using Game.Services.BuiltIn;
using Game.Services.Kestrane;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Tests.Session;

namespace Month;

/// <summary>Hands the game damaged input of every kind. It must refuse each readably, or go on with it.</summary>
sealed partial class Trials : IDisposable
{
    /// <summary>The level of the prepared player, who has unlocked everything.</summary>
    const int Level = 90;

    const int MaxDaysPlayed = 28;

    /// <summary>
    /// Counts for a whole batch, including its start of the game, not for a single trial.
    /// </summary>
    static readonly TimeSpan HangLimit = TimeSpan.FromMinutes(3);

    readonly Random _random;
    readonly Vandal _vandal;
    readonly Installation _game;
    readonly Inspector _inspector;
    /// <summary>
    /// Complaints of visits are gathered apart, so that Visit can hand them to the inspector and
    /// then clear them.
    /// </summary>
    readonly Diary _visits = new();
    /// <summary>
    /// Belongs to the latest start that was installed with Watch. Links, Manifests and Replies
    /// start without it, so they must not call Visit.
    /// </summary>
    Witness _witness = null!;
    Action<DependencyContainer>? _install;
    Dictionary<string, byte[]> _prepared = [];
    DateTime _now;
    int _level;
    /// <summary>
    /// What is being damaged now. The inspector and the watchdog read it only when they report, so
    /// it must be set before the game meets the input.
    /// </summary>
    string _subject = "";

    Trials(int seed, Diary diary)
    {
        // The vandal shares this generator, so any added or removed draw shifts all later choices
        // of the same seed.
        _random = new(seed);
        _vandal = new(_random);
        _inspector = new(diary, () => _subject);
        // The lambda looks up the field at each start, which lets every restart bring its own
        // installation to the same game.
        _game = new(project => _install?.Invoke(project)) { IsQuiet = false, ToleratesErrors = true };
    }

    HeadlessHost Host => _game.Host;

    /// <summary>Runs about so many trials. Kinds that need a restart get fewer of them.</summary>
    /// <param name="only">A part of the name of the kind to try, if it is not to be all of them.</param>
    public static Diary Run(int count, int seed, string only = "", Action<string>? report = null)
    {
        var diary = new Diary { Report = report };
        using var trials = new Trials(seed, diary);
        (string Name, int Percent, Func<int> Batch)[] all =
        [
            ("links", 32, trials.Links),
            ("level files", 25, trials.LevelFile),
            ("manifests", 5, trials.Manifests),
            ("server replies", 4, trials.Replies),
            ("campaign contents", 5, trials.Campaigns),
            ("records of saved games", 24, trials.Records),
            ("texts of saved games", 1, trials.SavedGame),
            ("other saved files", 4, trials.OtherFiles),
        ];
        var kinds = Choose(all, kind => kind.Name, only, diary);
        if (kinds.Count == 0)
            return diary;
        // One day for each 500 trials: 5000 give 10 days, fewer than 1000 give one, and 14000 or
        // more give 28.
        trials.Prepare(days: Math.Clamp(count / 500, 1, MaxDaysPlayed));
        foreach (var (name, percent, batch) in kinds)
        {
            var watch = Stopwatch.StartNew();
            var (done, batches) = (0, 0);
            // Whole batches are run, so the share may be exceeded: of 1000 trials, 320 are links,
            // which takes 4 batches of 100. A batch must return more than 0, or this loop does not
            // end.
            for (; done < count * percent / 100.0; batches++)
                done += trials.Guard(batch);
            report?.Invoke($"{done} {name}, in {batches} runs, {watch.Elapsed.TotalSeconds:0} s");
        }
        foreach (var (kind, times) in trials._inspector.Refusals)
            report?.Invoke($"{times} × {kind}");
        return diary;
    }

    public void Dispose()
    {
        _inspector.Dispose();
        _game.Dispose();
    }

    /// <summary>Returns the kinds with such a name, and complains if there are none.</summary>
    static List<T> Choose<T>(IReadOnlyList<T> kinds, Func<T, string> name, string only, Diary diary)
    {
        // Every name contains the empty string, so the default chooses all kinds. A part may match
        // several: "saved" chooses three of those in Run.
        var chosen = kinds.Where(kind => name(kind).Contains(only)).ToList();
        if (chosen.Count == 0)
            diary.Complain($"No kind is called '{only}'. Choose from: {string.Join(", ", kinds.Select(name))}");
        return chosen;
    }

    /// <summary>Plays for some days, so that the saved game has what players collect, and notes the usual warnings.</summary>
    void Prepare(int days)
    {
        _game.Device.Clock.Step = 1 / 20.0;
        (_prepared, _now) = Stay.Settle(
            new()
            {
                Seed = _random.Next(),
                Level = Level,
                Days = days,
                Visits = 1,
                Levels = 1,
                Buys = true,
            }
        );
        // The undamaged game is looked at and visited just as the damaged ones are, so that the
        // inspector can learn which warnings come without any damage.
        Restart(Watch);
        // CheckProgress later compares the level after a damaged start with this one.
        _level = _game.Player.Progression.GlobalLevelID;
        LookAround();
        Visit();
        _game.Quit();
        _inspector.LearnUsual();
    }

    /// <summary>
    /// Returns what the batch has done, or 1 if it threw, so that a failing batch still brings the
    /// caller's loop closer to its end.
    /// </summary>
    int Guard(Func<int> batch)
    {
        // A loop that never ends cannot be interrupted.
        using var watchdog = new System.Threading.Timer(
            _ => Environment.FailFast($"The game hangs: {_subject}"),
            null,
            HangLimit,
            Timeout.InfiniteTimeSpan
        );
        try
        {
            return batch();
        }
        catch (Exception ex)
        {
            _inspector.Report(ex);
            return 1;
        }
        finally
        {
            // The watchdog is disposed only after this block, so a hang while quitting is caught
            // too.
            _game.Quit();
        }
    }

    /// <summary>
    /// Starts the game from the prepared files, at the prepared time or some days later. The
    /// installation is stored first, because the game asks for it while starting.
    /// </summary>
    void Restart(Action<DependencyContainer>? install = null, int days = 0)
    {
        _install = install;
        _game.Files = _prepared;
        _game.Device.Clock.UtcNow = _now.AddDays(days);
        _game.Start();
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];

    /// <summary>
    /// Posts 100 links to one running game, each made from what a deeplink executor generates.
    /// Executors that generate null are left out.
    /// </summary>
    int Links()
    {
        var inbox = new LinkInbox();
        Restart(project => project.Bind(inbox));
        var commands = ReflectionUtils
            .GetAllTypesOf<IDeeplinkExecutor>()
            .Where(type => !type.IsAbstract)
            .Select(type => ((IDeeplinkExecutor)Host.Services.Create(type)).Generate())
            .OfType<string>()
            .ToList();
        for (var i = 0; i < 100; i++)
        {
            var link = _subject = Any(commands);
            // The part after the last question mark may be encoded JSON. If so, three links in
            // four get the damage inside the JSON and are encoded again, so that it gets past the
            // decoding. The others are damaged as they stand.
            var json = SaltedBase64.Decode(link.Split('?')[^1]);
            inbox.Post(
                json == null || i % 4 == 0
                    ? _vandal.Damage(link)
                    : DeeplinkGenerator.Generate(_vandal.Damage(json).PadRight(9))
            );
            var seen = Host.Lines.Count;
            Host.Step();
            var done = Host.Lines.Skip(seen).Count(line => line.Contains("- executed!"));
            var refusals = _inspector.Read();
            // Each link must be either executed once or refused once. A sum of 0 means that it
            // vanished without a word, 2 that it was, for example, both executed and refused.
            if (done + refusals.Count != 1)
                _inspector.Complain(
                    $"link {done} {refusals.Count}",
                    $"{_vandal.Last}: executed {done} times, refused {string.Join(" and ", refusals)}"
                );
        }
        Host.Step(30);
        return 100;
    }

    /// <summary>
    /// Plays a damaged level in a session of its own, without the installed game. Only
    /// InvalidDataException is taken as a refusal; any other exception goes on to Guard.
    /// </summary>
    int LevelFile()
    {
        // Draws from 1 to 300, written with three digits, as in levels/007.json.
        _subject = $"levels/{_random.Next(1, 301):000}.json";
        var text = _vandal.Damage(File.ReadAllText(Content.Find().PathOf(_subject)));
        try
        {
            LevelData.Parse(text);
            using var session = new TestSession(text);
            // The level is played without such a slot.
            session.Host.Tolerate("Can't find CellBlockModel");
            session.Host.Clock.Step = 1 / 10.0;
            for (var tap = 0; tap < 3; tap++)
            {
                session.Host.Step(12);
                // The slots are looked up anew for each tap, since the one before may have changed
                // which can be extracted.
                var slots = session.Level.GetObjects<IExtractSlot>().Where(slot => slot.CanExtract).ToList();
                if (slots.Count > 0)
                    session.Tap(Any(slots).ID);
            }
        }
        catch (InvalidDataException ex)
        {
            // The message is put into the form of a log line, so that it is checked like the
            // refusals the game logs.
            _inspector.Check($"{LogLevel.Error} [Level] {ex.Message}");
        }
        _inspector.Count(1);
        return 1;
    }

    int Manifests()
    {
        _subject = "manifest";
        var done = 0;
        Restart(
            project =>
            {
                var service = project.Get<ManifestService>();
                // The real service still answers, and only its body is damaged on the way. The
                // local function also counts each manifest handed out, which is how the loop below
                // notices loads.
                project.Bind(new ScriptedService("damaged", call => Damage(service.Answer(call))));
                project.Get<ServerConfig>().SetAddress(Server.Kestrane, "builtin://damaged");
            },
            _random.Next(28)
        );
        Host.Step(30);
        // Takes in what the start has logged, so that it is not held against the first push.
        _inspector.Read();
        var manager = Host.Get<KestraneManager>();
        for (var i = 0; i < 40; i++)
        {
            var (seen, before) = (done, manager.Manifest);
            manager.ForcePush();
            Host.Step(4);
            var refusals = _inspector.Read();
            // The game may load one by itself meanwhile.
            var isRefused = refusals.Exists(line => line.Contains("The manifest cannot be read"));
            // There may be no more refusals than loads. After exactly one load, the old manifest
            // must be kept if, and only if, it was refused; after two, it is not clear which one
            // the result belongs to.
            if (refusals.Count > done - seen || done - seen == 1 && isRefused != (manager.Manifest == before))
                _inspector.Complain(
                    $"manifest {string.Concat(refusals)}",
                    $"{_vandal.Last}: {(manager.Manifest == before ? "kept the old one" : "replaced")}, logged {string.Join(" and ", refusals)}"
                );
        }
        return done;

        Reply Damage(Reply reply)
        {
            done++;
            return Reply.Text(_vandal.Damage(Encoding.UTF8.GetString(reply.Body)));
        }
    }

    int Replies()
    {
        _subject = "reply";
        // At these odds, half of the replies drawn for are damaged and one call in four fails.
        // Without stalls, the server is never paused by a tick.
        var servers = new Servers(_random, _vandal) { Odds = 2, Stalls = false };
        Restart(servers.Install, _random.Next(28));
        for (var i = 0; i < 20; i++)
        {
            _game.Wait(TimeSpan.FromMinutes(11));
            Host.Get<EventDispatcher>().Dispatch(new SignalEvent(TimeSignalEvent.TIMELAPSE));
            Host.Step(6);
        }
        _inspector.Count(servers.DamagedReplies + servers.Failures);
        // At least 1, because the loop in Run would not end if no reply was ever damaged.
        return Math.Max(1, servers.DamagedReplies);
    }

    /// <summary>Runs all campaigns at once, each with a damaged configuration.</summary>
    int Campaigns() => RunCampaigns((_, text) => _vandal.Damage(text));

    /// <param name="damage">Returns the damaged text of a file.</param>
    int RunCampaigns(Func<string, string, string> damage)
    {
        // The calendar has to outlive Explore, because the game runs on its folder until then.
        using var calendar = new TestCalendar(_now.AddHours(-1));
        var rows = Json.Parse(File.ReadAllText(Content.Find().PathOf("configs/Calendar.json")))["Campaigns"]!;
        // Rows without a Start keep their form; the others all get the same one, so that their
        // campaigns run together.
        foreach (var row in rows.Where(row => row["Start"] != null))
            row["Start"] = 0;
        calendar.SetRows(rows.Select(row => row.ToString()));
        var files = Directory.GetFiles(calendar.Folder, "*Config.json", SearchOption.AllDirectories);
        _subject = "";
        foreach (var file in files)
        {
            File.WriteAllText(file, damage(Path.GetFileName(file), File.ReadAllText(file)));
            // Last describes only the latest damage, so it is added file by file, before the next
            // call overwrites it.
            _subject += $"\n    {Path.GetFileName(file)}: {_vandal.Last}";
        }
        Restart(project =>
        {
            calendar.Install(project);
            Watch(project);
        });
        Explore(files.Length);
        return files.Length;
    }

    /// <summary>Lets the windows open that want to, and accepts each.</summary>
    void LookAround()
    {
        for (var i = 0; i < 8; i++)
        {
            Host.Step(14);
            // The key is chosen anew in each round, after the steps have given a window time to
            // open or close.
            Host.Press(Host.Get<WindowManager>().IsAnyShown ? Key.Escape : Key.Tab);
        }
    }
}
