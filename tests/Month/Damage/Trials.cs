using System.Text;
using Core.Deeplinks;
using Engine.Testing;
using Game.Services.BuiltIn;
using Game.Services.Kestrane;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Tests.Session;

namespace Month;

/// <summary>Hands the game damaged input of every kind. It must refuse each readably, or go on with it.</summary>
sealed class Trials
{
    /// <summary>The level of the prepared player, who has unlocked everything.</summary>
    const int Level = 90;

    readonly Random _random;
    readonly Vandal _vandal;
    readonly Installation _game;
    readonly Inspector _inspector;
    Action<Container>? _install;
    Dictionary<string, byte[]> _prepared = [];
    DateTime _now;
    string _subject = "";

    Trials(int seed, Diary diary)
    {
        _random = new(seed);
        _vandal = new(_random);
        _inspector = new(diary, () => $"{_subject}, {_vandal.Last}");
        _game = new(project => _install?.Invoke(project)) { IsQuiet = false, ToleratesErrors = true };
    }

    HeadlessHost Host => _game.Host;

    /// <summary>Runs about so many trials. Kinds that need a restart get fewer of them.</summary>
    public static Diary Run(int count, int seed, Action<string>? report = null)
    {
        var diary = new Diary();
        var trials = new Trials(seed, diary);
        using var inspector = trials._inspector;
        using var game = trials._game;
        trials.Prepare();
        (string Name, int Percent, Func<int> Batch)[] kinds =
        [
            ("links", 43, trials.Links),
            ("level files", 35, trials.LevelFile),
            ("manifests", 8, trials.Manifests),
            ("server replies", 6, trials.Replies),
            ("campaign contents", 5, trials.Campaigns),
            ("profiles", 3, trials.SavedGame),
        ];
        foreach (var (name, percent, batch) in kinds)
        {
            var done = 0;
            while (done < count * percent / 100.0)
                done += trials.Guard(batch);
            report?.Invoke($"{done} {name}");
        }
        return diary;
    }

    void Prepare()
    {
        _game.Device.Clock.Step = 1 / 20.0;
        _game.Start().SkipTo(Level);
        Witness witness = null!;
        _install = project => project.Bind(witness = new(new(), project)).Eager();
        var player = _game.Start();
        new Visitor(player, new(), new(), witness, _random) { IsLazy = true, Hand = { Fuse = 2000 } }.Play(levels: 1);
        _install = null;
        _game.Quit();
        (_prepared, _now) = (_game.Files, _game.Device.Clock.UtcNow);
    }

    int Guard(Func<int> batch)
    {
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
            _game.Quit();
        }
    }

    void Restart(Action<Container>? install = null, int days = 0)
    {
        _install = install;
        _game.Files = _prepared;
        _game.Device.Clock.UtcNow = _now.AddDays(days);
        _game.Start();
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];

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
            var json = SaltedBase64.Decode(link.Split('?')[^1]);
            inbox.Post(
                json == null || i % 4 == 0
                    ? _vandal.Damage(link)
                    : DeeplinkGenerator.Generate(_vandal.Damage(json).PadRight(9))
            );
            Host.Step();
        }
        Host.Step(30);
        return 100;
    }

    int LevelFile()
    {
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
                var slots = session.Level.GetObjects<IExtractSlot>().Where(slot => slot.CanExtract).ToList();
                if (slots.Count > 0)
                    session.Tap(Any(slots).ID);
            }
        }
        catch (InvalidDataException ex) when (!ex.Message.Contains('\n')) { }
        return 1;
    }

    int Manifests()
    {
        _subject = "manifest";
        Restart(
            project =>
            {
                var service = project.Get<ManifestService>();
                project.Bind(new ScriptedService("damaged", call => Damage(service.Answer(call))));
                project.Get<ServerConfig>().SetAddress(Server.Kestrane, "builtin://damaged");
            },
            _random.Next(28)
        );
        return Refresh(40);

        Reply Damage(Reply reply) => Reply.Text(_vandal.Damage(Encoding.UTF8.GetString(reply.Body)));
    }

    int Replies()
    {
        _subject = "reply";
        var servers = new Servers(_random, _vandal) { Odds = 2, Stalls = false };
        Restart(servers.Install, _random.Next(28));
        for (var i = 0; i < 20; i++)
        {
            _game.Wait(TimeSpan.FromMinutes(11));
            Host.Get<EventDispatcher>().Dispatch(new SignalEvent(TimeSignalEvent.TIMELAPSE));
            Host.Step(6);
        }
        return Math.Max(1, servers.DamagedReplies);
    }

    /// <summary>Runs all campaigns at once, each with a damaged configuration.</summary>
    int Campaigns()
    {
        using var calendar = new TestCalendar(_now.AddHours(-1));
        var rows = Json.Parse(File.ReadAllText(Content.Find().PathOf("configs/Calendar.json")))["Campaigns"]!;
        foreach (var row in rows.Where(row => row["Start"] != null))
            row["Start"] = 0;
        calendar.SetRows(rows.Select(row => row.ToString()));
        var files = Directory.GetFiles(calendar.Folder, "*Config.json", SearchOption.AllDirectories);
        _subject = "";
        foreach (var file in files)
        {
            File.WriteAllText(file, _vandal.Damage(File.ReadAllText(file)));
            _subject += $"\n    {Path.GetFileName(file)}: {_vandal.Last}";
        }
        Restart(calendar.Install);
        LookAround();
        return files.Length;
    }

    int SavedGame()
    {
        _subject = Profile.FILE_NAME;
        _install = null;
        _game.Files = _prepared;
        _game.Device.Clock.UtcNow = _now;
        _game.Write(_subject, _vandal.Damage(_game.Read(_subject)));
        _game.Start();
        LookAround();
        return 1;
    }

    int Refresh(int times)
    {
        for (var i = 0; i < times; i++)
        {
            Host.Get<KestraneManager>().ForcePush();
            Host.Step(4);
        }
        return times;
    }

    /// <summary>Lets the windows open that want to, and accepts each.</summary>
    void LookAround()
    {
        for (var i = 0; i < 8; i++)
        {
            Host.Step(14);
            Host.Press(Host.Get<WindowManager>().IsAnyShown ? Key.Escape : Key.Tab);
        }
    }
}
