using Game.Home;
using Game.Meta.Building;
using Game.Meta.Tests.Building;
using Game.Shell;
using Xunit;

namespace Game.Meta.Tests.Home;

public sealed class MetaStateTests
{
    readonly List<string> _log = [];

    [Fact]
    public void A_new_player_arrives_home_after_two_levels()
    {
        using var player = new Player();
        player.Win();
        player.WaitForLevel();
        player.Win();
        player.PassWinScreens();
        player.WaitForHome();
        player.WaitForBlocks();
        Assert.Equal(15, player.StandingBlocks);
        Assert.True(player.Shows("Level 3"));
    }

    [Fact]
    public void Home_is_complete_when_it_replaces_the_start_up_screen()
    {
        using var player = Player.AtHome(30);
        var host = player.Host;
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));
        host.Until(() => host.FindAll<InitialLoadingScreen>().Count == 1);
        host.Until(() => host.FindAll<InitialLoadingScreen>().Count == 0);

        var widgets = host.FindAll<UIModule>();
        Assert.NotEmpty(widgets);
        Assert.All(widgets, widget => Assert.Equal(1, widget.Object.Scale.X));
        Assert.Equal(1, host.Find<PlayButton>().Object.Scale.X);
    }

    [Fact]
    public void Enter_starts_the_next_level()
    {
        using var player = Player.AtHome(5);
        player.Host.Step(60);
        player.Host.Press(Key.Enter);
        player.WaitForLevel();
        Assert.True(player.Shows("Level 5"));
    }

    [Fact]
    public void Start_steps_run_in_order_and_after_a_failure()
    {
        using var player = new Player(project =>
        {
            project.Bind(new Step(MetaStartOrder.DailyQuests, () => _log.Add("quests")));
            project.Bind(new Step(MetaStartOrder.DailyReward, Fail));
        });
        player.Host.Expect("no reward");
        player.GoHome();
        Assert.Equal(["reward", "quests"], _log);

        void Fail()
        {
            _log.Add("reward");
            throw new InvalidOperationException("no reward");
        }
    }

    [Fact]
    public void Widget_animations_play_by_priority_and_parallel_ones_first()
    {
        using var player = Player.AtHome(more: project => project.Bind(new Step(MetaStartOrder.DailyQuests, () =>
                {
                    var animations = InjectionContext.Instance.Container!.Get<IMetaStateAnimationManager>();
                    animations.Register(new Widget("late", _log), 5);
                    animations.Register(new Widget("early", _log), 1);
                })));
        player.Host.Until(() => _log.Count == 4);
        Assert.Equal(["early Parallel", "late Parallel", "early Sequential", "late Sequential"], _log);
    }

    sealed record Step(MetaStartOrder StartOrder, Action Run) : IMetaStartStep
    {
        public Task Initialize()
        {
            Run();
            return Task.CompletedTask;
        }
    }

    sealed class Widget(string name, List<string> log) : IMetaStateAnimationProvider
    {
        public void OnCollectAnimations(IMetaStateAnimationCollector collector)
        {
            foreach (var mode in Enum.GetValues<MetaStateAnimationMode>().Reverse())
                collector.Add(_ => Play(mode), mode);
        }

        Task Play(MetaStateAnimationMode mode)
        {
            log.Add($"{name} {mode}");
            return Task.CompletedTask;
        }
    }
}
