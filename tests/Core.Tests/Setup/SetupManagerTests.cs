using Engine.Testing;
using Xunit;

namespace Core.Tests.Setup;

public sealed class SetupManagerTests : IDisposable
{
    readonly HeadlessHost _host = new(Install);

    ISetupManager Manager => _host.Get<ISetupManager>();

    public void Dispose() => _host.Dispose();

    static void Install(DependencyContainer project)
    {
        CommonInstaller.Install(project);
        SetupInstaller.Install(project);
        project.BindSetup<Texts>();
        project.BindSetup<Consent>();
        project.BindSetup<Profile>();
    }

    [Fact]
    public void Services_start_as_soon_as_what_they_need_is_ready()
    {
        var start = Manager.Setup([SetupID.Localization, SetupID.GDPR]);
        Assert.True(_host.Get<Profile>().HasStarted);
        Assert.False(_host.Get<Consent>().HasStarted);
        Assert.Equal(0.5f, Manager.Progress([SetupID.Localization, SetupID.GDPR]));

        var reading = new Thread(() => _host.Get<Profile>().Done.SetResult(true)); // Like a background file read.
        reading.Start();
        reading.Join();
        Assert.False(_host.Get<Consent>().HasStarted);
        _host.Until(start);

        Assert.True(_host.Get<Consent>().HasStarted);
        Assert.Contains(_host.Lines, l => l.Contains("[Loading] Consent waits for Profile"));
        Assert.Contains(_host.Lines, l => l.Contains("[Loading] Profile: success!"));
        Assert.Contains(_host.Lines, l =>
            l.Contains("[Loading] Consent starts") && l.Contains("after Localization, Profile")
        );
    }

    [Fact]
    public void A_failed_service_is_named_and_can_be_started_again()
    {
        var start = Manager.Setup([SetupID.GDPR]);
        _host.Get<Profile>().Done.SetResult(false);
        _host.Step();
        Assert.Equal([SetupID.GDPR], Manager.GetUnreachable([SetupID.Localization, SetupID.GDPR]));
        Assert.False(start.IsCompleted);

        _host.Get<Profile>().Done = new();
        Manager.Retry();
        Assert.Empty(Manager.GetUnreachable([SetupID.GDPR]));
        _host.Get<Profile>().Done.SetResult(true);
        _host.Until(start);
    }

    [Fact]
    public void A_failed_service_that_has_defaults_can_go_on_with_them()
    {
        var start = Manager.Setup([SetupID.GDPR]);
        _host.Expect("[Loading] Profile: unreadable");
        _host.Get<Profile>().Done.SetException(new IOException("unreadable"));
        _host.Step();

        Manager.UseDefaults();
        _host.Until(start);
        Assert.True(_host.Get<Profile>().HasDefaults);
    }

    [Fact]
    public void A_scene_started_later_brings_services_that_start_at_once_and_takes_its_handlers_with_it()
    {
        _host.Until(Manager.Setup([SetupID.Localization]));
        var handlers = _host.Get<EventDispatcher>().Count;

        var scene = _host.Services.CreateSub("Level");
        scene.BindSetup<LevelSounds>();
        scene.Start();
        Assert.True(Manager.IsReady(SetupID.Audio));
        Assert.Equal([SetupID.Audio], scene.Get<LevelSounds>().Heard);

        scene.Dispose();
        Assert.Equal(handlers, _host.Get<EventDispatcher>().Count);
    }

    abstract class Step : ISetupable
    {
        public TaskCompletionSource<bool> Done = new();
        public bool HasStarted { get; private set; }

        public Task<bool> Setup()
        {
            HasStarted = true;
            return Done.Task;
        }
    }

    [Setup(Grant = [SetupID.Localization])]
    sealed class Texts : Step
    {
        public Texts() => Done.SetResult(true);
    }

    [Setup(Grant = [SetupID.Profile])]
    sealed class Profile : Step, ISetupDefaults
    {
        public bool HasDefaults { get; private set; }

        public void UseDefaults() => HasDefaults = true;
    }

    [Setup(Grant = [SetupID.GDPR], Dependency = [SetupID.Localization, SetupID.Profile])]
    sealed class Consent : Step
    {
        public Consent() => Done.SetResult(true);
    }

    [Setup(Grant = [SetupID.Audio], Dependency = [SetupID.Localization])]
    sealed class LevelSounds : Step
    {
        public readonly List<SetupID> Heard = [];

        public LevelSounds() => Done.SetResult(true);

        [EventHandler(SetupEvent.SUCCESS)]
        void OnReady(IReadOnlyList<SetupID> setupIDs) => Heard.AddRange(setupIDs);
    }
}
