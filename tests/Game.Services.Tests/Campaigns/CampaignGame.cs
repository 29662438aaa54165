using Engine.Testing;
using Game.Services.BuiltIn;
using Game.Services.Campaigns;
using Game.Services.Kestrane;

namespace Game.Services.Tests.Campaigns;

/// <summary>The whole game on one device, with a calendar whose epoch is the device's first moment.</summary>
sealed class CampaignGame : IDisposable
{
    public const string WeeklyRow = """{"Type": "TestEvent", "Content": "Spring", "Start": 0, "Every": 7, "Days": 2}""";
    public const string ConfigFile = "Spring/TestEventConfig.json";

    readonly bool _isRemote;
    Player? _player;

    /// <param name="isRemote">Whether the built-in services are reached over HTTP.</param>
    public CampaignGame(bool isRemote = false, DateTime? start = null)
    {
        Device.Clock.UtcNow = start ?? Device.Clock.UtcNow;
        _isRemote = isRemote;
        Calendar = new TestCalendar(Device.Clock.UtcNow).SetRows(WeeklyRow).Write(ConfigFile, """{"Prize": 5}""");
    }

    public TestDevice Device { get; } = new();
    public TestCalendar Calendar { get; }
    public LoopbackServer Server { get; private set; } = null!;

    /// <summary>The content events of this run, such as "ACTIVATED Spring-0".</summary>
    public List<string> Events { get; } = [];

    /// <summary>Alters each manifest that the remote service sends.</summary>
    public Action<Manifest>? EditManifest { get; set; }

    /// <summary>Alters each file that the remote service sends.</summary>
    public Func<Call, Reply, Reply>? EditContent { get; set; }

    public Player Player => _player!;
    public HeadlessHost Host => Player.Host;
    public KestraneManager Kestrane => Host.Get<KestraneManager>();
    public TestEventModel? Model => Host.Get<LCManager>().GetModel<TestEventModel>();

    /// <summary>Starts the game again and waits for its first level.</summary>
    /// <param name="errors">The errors that the start must log.</param>
    public CampaignGame Start(Action<DependencyContainer>? more = null, params string[] errors)
    {
        Stop();
        Events.Clear();
        _player = Player.Launch(
            project =>
            {
                Calendar.Install(project);
                project.Bind(new Recorder(Events));
                if (_isRemote)
                    Connect(project);
                more?.Invoke(project);
            },
            Device
        );
        Array.ForEach(errors, Host.Expect);
        _player.WaitForStart();
        return this;
    }

    public void Stop()
    {
        Server?.Dispose();
        var player = _player;
        _player = null;
        player?.Dispose();
    }

    /// <summary>Loads the manifest now and gives the campaigns time to react.</summary>
    public void Refresh()
    {
        Kestrane.ForcePush();
        Host.Step(30);
    }

    /// <summary>Moves the device's clock, which reloads the manifest, and steps past the next expiry check.</summary>
    public void PassDays(double days)
    {
        Device.Clock.UtcNow = Device.Clock.UtcNow.AddDays(days);
        Host.Step(90);
    }

    /// <summary>Leaves the level, which releases its hold on the campaigns, and starts it again.</summary>
    public void RestartLevel()
    {
        Host.Get<IGameStateGateway>()
            .EnterGameplay(
                new Core.CoreStateParams(new(Player.Progression.ActiveLevelID, "test")),
                GameplayEntryOptions.None
            )
            .Forget();
        Player.WaitForLevel();
    }

    public int CountLines(string text) => Host.Lines.Count(line => line.Contains(text));

    public string PathOf(string file) => Path.Combine(Device.Platform.DataFolder, file);

    public void Dispose()
    {
        Stop();
        Calendar.Dispose();
        Device.Dispose();
    }

    void Connect(DependencyContainer project)
    {
        var manifest = project.Get<ManifestService>();
        Server = new(manifest, project.Get<ContentService>()) { Garble = Edit };
        Server.Install(project, global::Core.Data.Server.Kestrane);
        manifest.ContentAddress = Server.AddressOf("content") + "/";
    }

    Reply Edit(Call call, Reply reply)
    {
        if (call.Uri.Host == "content")
            return EditContent?.Invoke(call, reply) ?? reply;
        if (call.Path != "/manifest" || EditManifest == null)
            return reply;
        var manifest = KestraneManager.Parse(System.Text.Encoding.UTF8.GetString(reply.Body))!;
        EditManifest(manifest);
        return Reply.Text(Json.Serialize(manifest));
    }

    sealed class Recorder(List<string> events)
    {
        [
            EventHandler(ContentEvent.ACTIVATED),
            EventHandler(ContentEvent.COMPLETED),
            EventHandler(ContentEvent.DESTROYED)
        ]
        void Record(ContentEvent e) => events.Add($"{e.Type.Split('.')[1]} {e.Model.ID}");
    }
}
