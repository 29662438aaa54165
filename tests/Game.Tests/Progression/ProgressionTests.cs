/*
 * Tests ProgressionManager with a small balance and only the services it needs. The constructor
 * adds 40 levels, builds the host, then loads a profile and announces it, and only after that can
 * a test record wins. Wins move GlobalLevelID on, while ActiveLevelID names the level really
 * played, which differs once the levels run out and the loop begins. Listener writes the events it
 * hears into the list shared with the test.
 */
using Engine.Testing;
using Game.Progression;
using Kernel.Configs;
using Xunit;

namespace Game.Tests.Progression;

public sealed class ProgressionTests : IDisposable
{
    readonly List<(string Type, int Level, bool IsHard, int Wins, int Losses)> _heard = [];
    /// <summary>
    /// The loop draws from ID 19 upwards. Hard levels start at the tenth and return after five,
    /// which AddLevels has to match.
    /// </summary>
    readonly BalanceConfig _balance = new()
    {
        HardLevelStart = 10,
        HardLevelStep = 5,
        LoopStart = 19,
    };
    readonly HeadlessHost _host;

    public ProgressionTests()
    {
        AddLevels(40);
        _host = new(project =>
        {
            CommonInstaller.Install(project);
            project.Bind<ProfileBackupManager>();
            project.Bind<ProfileManager>();
            project.Bind<SilentServer>();
            project.Bind<RemoteConfigRepository>();
            project.Bind<ExperienceResolver>();
            BalanceConfigInstaller.Install(project, _balance);
            project.Bind<ExtendedLevelsPackProvider>();
            project.Bind(new RecordedAnalytics());
            project.Bind<ProgressionManager>();
            project.Bind(new Listener(_heard));
        });
        // The profile must exist before the LOADED signal tells the other services to read it.
        _host.Get<ProfileManager>().Initialize(new("tester"));
        _host.Get<EventDispatcher>().Dispatch(new SignalEvent(ProfileEventSignal.LOADED));
    }

    ProgressionManager Progression => _host.Get<ProgressionManager>();
    ProgressionProfile Profile => _host.Get<IProfileManager>().Get<ProgressionProfile>();

    [Theory, InlineData(true, -49), InlineData(false, 51)]
    public void The_steps_of_a_loop_choice_count_the_draws_that_were_left(bool isFirstDrawGood, int expected)
    {
        var level = new LevelInfo { CanLooped = isFirstDrawGood };

        // The same LevelInfo answers for each ID, so CanLooped settles all draws alike: either the
        // first one is good or none is.
        var (_, steps) = new LoopLevels(_balance).Choose(0, 40, 40, [], _ => level);

        Assert.Equal(expected, steps);
    }

    [Fact]
    public void Wins_lead_on_and_losses_are_counted_until_the_next_win()
    {
        Progression.LevelStarted();
        Progression.LevelWin(checkGroup: false);
        Progression.LevelLose();
        Progression.LevelLose();
        // The first loss ends the win streak, and the second only adds to the lose streak. Losses
        // leave the level at 1.
        Assert.Equal(
            (1, 1, 0, 2),
            (Progression.ActiveLevelID, Progression.GlobalLevelID, Progression.WinStreak, Progression.LoseStreak)
        );
        Progression.LevelWin(checkGroup: false);

        // PUBLISH comes after the change, so the first win already reports level 1. A loss sets
        // the wins to 0, and the last win sets the losses back to 0.
        Assert.Equal(
            [
                (ProgressionEvent.START, 0, false, 0, 0),
                (ProgressionEvent.PUBLISH, 1, false, 1, 0),
                (ProgressionEvent.PUBLISH, 1, false, 0, 1),
                (ProgressionEvent.PUBLISH, 1, false, 0, 2),
                (ProgressionEvent.PUBLISH, 2, false, 1, 0),
            ],
            _heard
        );
    }

    [Fact]
    public void After_the_last_level_others_come_again_hard_ones_in_their_turn()
    {
        // IDs run from 0 to 39, so 40 wins use up the levels and the next one comes from the loop.
        Win(40);
        Assert.True(Progression.IsLoopActive());
        for (var i = 0; i < 100; i++)
        {
            var level = Progression.ActiveLevelID;
            Assert.InRange(level, 19, 39);
            // The left side asks by the number of wins, the right side by the level chosen for it.
            // They must agree, so a hard turn gets a hard level.
            Assert.Equal(
                Progression.GetLevelDifficulty(Progression.GlobalLevelID),
                Progression.GetLevelInfo(level)!.Difficulty
            );
            Win(1);
        }
        // The history stays at 30 entries although 100 more levels were won.
        Assert.Equal((30, 2), (Profile.LoopHistory.Count, Profile.LoopStep));
    }

    /// <summary>
    /// The level depends only on the number of wins, so all devices agree. Expected values were computed separately.
    /// </summary>
    [Theory]
    [InlineData(40, 23)]
    [InlineData(44, 24)]
    [InlineData(77, 30)]
    public void The_same_player_always_gets_the_same_level(int wins, int level)
    {
        Win(wins);
        Assert.Equal(level, Progression.ActiveLevelID);
    }

    [Fact]
    public void New_levels_are_met_after_the_next_hard_one()
    {
        // One win into the loop, 10 levels are added as IDs 40 to 49. A win without checkGroup
        // stays in the loop, and the next one with it goes to 40, the first new level.
        Win(41);
        AddLevels(10);
        Progression.LevelWin(checkGroup: false);
        Assert.True(Progression.IsLoopActive());
        Progression.LevelWin(checkGroup: true);
        Assert.Equal((false, 40), (Progression.IsLoopActive(), Progression.ActiveLevelID));
    }

    [Fact]
    public void A_campaign_replaces_levels_while_it_is_registered()
    {
        var lent = new LevelInfo { LayoutId = "lent" };
        var pack = new ExtendedProgressionLevelsPackConfig(
            "campaign",
            new RangeInt(5, 6),
            new LevelInfo { LayoutId = "first" },
            lent
        );
        var packs = _host.Get<ExtendedLevelsPackProvider>();
        packs.Register(pack);
        // The pack covers 5 and 6, so 6 gives its second level while 4 keeps its own. After
        // Unregister the regular level 6 is back.
        Assert.Equal((lent, "4"), (Progression.GetLevelInfo(6), Progression.GetLevelInfo(4)!.LayoutId));
        packs.Unregister(pack);
        Assert.Equal("6", Progression.GetLevelInfo(6)!.LayoutId);
    }

    [Fact]
    public void Listeners_to_a_win_already_see_its_time()
    {
        Progression.LevelWin(checkGroup: false);

        // LastWinSeen was copied inside the PUBLISH handler, so the time must be stored before the
        // event goes out.
        Assert.Equal(TimeMachine.NowUnixSeconds(), _host.Get<Listener>().LastWinSeen);
    }

    public void Dispose() => _host.Dispose();

    void Win(int times)
    {
        // Wins a hard level with checkGroup and others without. The difficulty is read anew for
        // each win, before it counts. Zero times does nothing.
        while (times-- > 0)
            Progression.LevelWin(Progression.GetLevelDifficulty(Progression.GlobalLevelID) == Difficulty.Hard);
    }

    void AddLevels(int count)
    {
        // Continues after the existing levels, so a second call gives 40, 41 and so on. The
        // LayoutId repeats the index, which lets tests recognise a level. Hard ones are 9, 14, 19
        // and onwards, the tenth, fifteenth and twentieth when counted from one.
        for (var i = _balance.Levels.TotalLevels; count > 0; i++, count--)
            _balance.Levels.Levels.Add(
                new() { LayoutId = $"{i}", Difficulty = i > 8 && i % 5 == 4 ? Difficulty.Hard : Difficulty.Normal }
            );
    }

    /// <summary>
    /// Bound into the host so that the dispatcher finds its handlers. It adds to the list it was
    /// given and keeps no copy.
    /// </summary>
    sealed class Listener(List<(string, int, bool, int, int)> heard)
    {
        public long LastWinSeen { get; private set; }

        [EventHandler(ProgressionEvent.PUBLISH)]
        void ReadLastWin() => LastWinSeen = PeriodExtensions.LastWinTimestamp;

        /// <summary>
        /// One method hears both events, and type tells them apart in the list.
        /// </summary>
        [EventHandler(ProgressionEvent.START)]
        [EventHandler(ProgressionEvent.PUBLISH)]
        void Hear(string type, int levelGlobalID, bool isLevelHard, int winStreak, int loseStreak) =>
            heard.Add((type, levelGlobalID, isLevelHard, winStreak, loseStreak));
    }
}
