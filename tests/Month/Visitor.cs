using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Lives;
using Game.Meta.Building;
using Game.Meta.Home;
using Game.Settings;
using Game.Tutorials;
using Game.Widgets;
using Kernel.Level;

namespace Month;

/// <summary>
/// Plays one visit with the mouse and the keyboard: some levels, then a round of all widgets. Where its
/// <see cref="Tactics"/> have no move, it presses what it has pressed least, and leaves when it has seen enough.
/// </summary>
sealed class Visitor
{
    /// <summary>The actions after which a screen counts as one that cannot be left.</summary>
    const int Patience = 250;

    const int BoardSize = 4;

    /// <summary>How long the player may leave a window open to see its event end.</summary>
    const long MaxAbsenceSeconds = 12 * 3600;

    readonly Player _player;
    readonly Habits _habits;
    readonly Diary _diary;
    readonly Random _random;
    readonly Witness _witness;
    readonly HeadlessHost _host;
    readonly Tactics _tactics;
    readonly HashSet<string> _openedWidgets = [];
    LevelRun? _run;
    int _levelsLeft,
        _errands,
        _curiosity,
        _actionsInWindows,
        _windowsSeen,
        _refusedPlays,
        _pagesTurned,
        _looksAtEvents,
        _rescuesLeft;
    bool _wantsRevive,
        _isRacing,
        _hasBegun;

    public Visitor(Player player, Habits habits, Diary diary, Witness witness, Random random)
    {
        _player = player;
        _habits = habits;
        _diary = diary;
        _witness = witness;
        _random = random;
        _host = player.Host;
        Hand = new(_host, habits, diary, random);
        _tactics = new(_host, Hand, witness, random);
    }

    /// <summary>Raised between frames, after each action.</summary>
    public event Action? Acted;

    /// <summary>Raised when the windows that open by themselves at the start have been answered.</summary>
    public event Action? Arrived;

    public Hand Hand { get; }

    /// <summary>Whether the player only looks at the events, without playing their games.</summary>
    public bool IsLazy { get; init; }

    bool IsSwitching => _host.Get<IGameStateManager>().IsSwitching;
    bool HasWindow => _host.Get<WindowManager>().IsAnyShown;
    bool IsOnRound => _witness.HasArrived && (_levelsLeft <= 0 || _refusedPlays > 2);

    static bool IsBeingTaught => Tactics.IsTaught<ITutorialScript>();

    /// <summary>The level, if no window covers it.</summary>
    LevelModel? Level => IsSwitching || HasWindow ? null : InjectionContext.Instance.Container!.TryGet<LevelModel>();

    /// <summary>The level, if nothing covers it.</summary>
    LevelModel? OpenLevel => _host.Canvas.PickAt(_host.Canvas.Size / 2) is LevelView ? Level : null;

    Pressable? OpenPlayButton =>
        _player.IsAtHome && !HasWindow
            ? Hand.Find<Pressable>(control => control.Object.FindInParents<PlayButton>() != null)
            : null;

    public void WaitForStart() =>
        _host.Until(() => !IsSwitching && _host.Get<IGameStateHolder>().CurrState is { Name: not nameof(InitState) });

    /// <summary>Plays so many levels, or until the lives run out, and makes the round; or until the fuse has burnt.</summary>
    /// <remarks>A long visit goes on to the end of a sprint.</remarks>
    public void Play(int levels)
    {
        _levelsLeft = levels;
        _errands = _random.Next(1, 5);
        _isRacing = !IsLazy && levels > 4;
        while (Hand.Fuse > 0 && Act())
            Acted?.Invoke();
    }

    bool Act()
    {
        if (_habits.Monkey && _random.Next(3) == 0)
            Hand.Fumble();
        if (OpenLevel is { Locked: LockedValue.None, IsBlockedUserInput: false } level)
        {
            PlayLevel(level);
            return true;
        }
        Hand.Pause();
        if (Hand.Fuse <= 0)
            return false;
        if (OpenPlayButton is { } play)
            return BeAtHome(play);
        LookAround();
        return true;
    }

    void Arrive()
    {
        if (_witness.HasArrived)
            return;
        _witness.Arrive();
        if (_hasBegun)
            return;
        _hasBegun = true;
        Arrived?.Invoke();
    }

    void PlayLevel(LevelModel level)
    {
        Arrive();
        if (_run == null || _run.Request != level.GameParams)
        {
            var isMain = _host.Get<IGameStateHolder>().CurrState == typeof(CoreState);
            _run = new(_player, _diary, _random, isMain);
            _run.IsDisturbed |= _habits.Monkey;
            _rescuesLeft = _habits.Rescues;
            if (isMain)
            {
                if (!_isRacing || !_tactics.IsInSprint)
                    _levelsLeft--;
                _errands = _random.Next(3);
                _refusedPlays = 0;
            }
        }
        Hand.Fuse -= 10;
        _wantsRevive = _random.Next(3) > 0;
        // A tutorial takes only the taps that it asks for.
        _run.IsDisturbed |= IsBeingTaught;
        if (_run.IsHopeless)
        {
            CountAction();
            Hand.Press<SettingsButton>();
            Hand.Pause();
            return;
        }
        if (_run.Tap())
            _actionsInWindows = 0;
        if (_tactics.FollowHint() || IsBeingTaught && _random.Next(2) == 0 && _tactics.FollowFinger())
            return;
        if (_run.NeedsHelp || IsBeingTaught && _random.Next(3) == 0)
        {
            CountAction();
            _run.IsDisturbed = true;
            Hand.PressAny();
        }
    }

    /// <returns>Whether there was anything left to do.</returns>
    bool BeAtHome(Pressable play)
    {
        if (!_witness.HasArrived)
        {
            // The next window may be waiting for the building, a flight or a widget's motion.
            for (var frame = 0; frame < 200 && _player.IsBuilding; frame++)
                Hand.Pause(1);
            Hand.Pause(20);
            if (OpenPlayButton != null)
                Arrive();
            return true;
        }
        _actionsInWindows = 0;
        _run = null;
        if (_errands-- > 0 && !_habits.Hurries)
            Hand.PressAny();
        else if (!IsOnRound)
        {
            if (++_refusedPlays == 3 && _host.Get<LivesManager>() is var lives && !lives.HasLives())
                _diary.Waits.Add((int)lives.GetRechargeTime() / TimeMachine.MINUTE_IN_S);
            _host.Click(play);
        }
        else
            return OpenWidget() || TurnWidgets() || _looksAtEvents++ < 8 && Hand.Press<EventsSwitchButton>();
        return true;
    }

    bool OpenWidget()
    {
        var face = Hand.Find<BaseWidgetFace>(face => !_openedWidgets.Contains(NameOf(face)));
        return face != null && _openedWidgets.Add(NameOf(face)) && Hand.Press(face);
    }

    bool TurnWidgets() =>
        _pagesTurned++ < 8
        && Hand.Press(_host.FindAll<Button>().Where(IsPager).Where(Hand.CanReach).MinBy(_ => _random.Next()));

    static bool IsPager(Button button) => button.Object.Parent?.Get<WidgetColumn>() != null;

    static string NameOf(BaseWidgetFace face) =>
        face.Object.FindInParents<IUIModule>() is { } widget
            ? $"{widget.GetType().Name} {widget.InstanceID}"
            : Hand.NameOf(face);

    /// <summary>Opens the next banner of the events tab, or goes home when all have been seen.</summary>
    bool BrowseEvents()
    {
        if (_host.FindAll<BannerFace>().Find(banner => !_openedWidgets.Contains(NameOf(banner))) is not { } next)
        {
            _looksAtEvents = int.MaxValue / 2;
            return Hand.Press<HomeSwitchButton>();
        }
        if (OpenWidget())
            return true;
        Hand.ScrollTo(next);
        return _random.Next(4) > 0;
    }

    void LookAround()
    {
        if (_windowsSeen < _witness.Windows.Count)
            NoticeWindow();
        CountAction();
        if (IsSwitching || _host.Loop.Input.IsBlocked)
            return;
        // Until the player has arrived, only the game opens windows.
        if (!_witness.HasArrived && _player.IsAtHome && !HasWindow && !IsBeingTaught && _actionsInWindows % 30 > 0)
            return;
        // A finished game of an event leads to the events tab.
        if (!_witness.HasArrived && !HasWindow && !IsBeingTaught && Hand.Press<HomeSwitchButton>())
            return;
        if (_tactics.WatchAdvert() || _random.Next(2) == 0 && _tactics.FollowFinger())
            return;
        if (Level is { Locked: not LockedValue.None and var loss } && _random.Next(4) > 0)
        {
            if (_rescuesLeft > 0 && _tactics.Rescue(loss))
                _rescuesLeft--;
            else
                SitOutLastChance();
        }
        // A level that takes no taps may be waiting for a booster's target.
        else if (OpenLevel is { Locked: LockedValue.None or LockedValue.LoseSoft } level)
        {
            if (level.AllContainers.SelectMany(container => container.Slots).MinBy(_ => _random.Next()) is { } cell)
                _player.Click(cell);
        }
        else if (!_player.IsAtHome && _run?.IsHopeless == true)
        {
            if (!Hand.Press("settings.exit"))
                Hand.PressAny();
        }
        // Escape takes back the choice between two saves, and the question stays.
        else if (_actionsInWindows % 4 == 0 && Hand.Press("synchronization.confirmation.btn.confirm"))
            return;
        else if (_habits.Hurries && Hand.Press("level.won.next"))
            return;
        else if (_wantsRevive && _tactics.Revive())
            _wantsRevive = false;
        else if (!IsLazy && _witness.HasArrived && _tactics.Move())
            _actionsInWindows--;
        else if (IsOnRound && _host.FindAll<BannerFace>().Exists(Hand.CanReach) && BrowseEvents())
            return;
        else
            Explore();
    }

    void NoticeWindow()
    {
        _windowsSeen = _witness.Windows.Count;
        // Some windows can only be left by answering the question that they open.
        var wantsOut = _actionsInWindows % 60 > 30 || !_witness.HasArrived && _actionsInWindows < 60;
        _curiosity = wantsOut || IsOnRound && _random.Next(3) > 0 ? 0 : _random.Next(6);
        TakePicture(_witness.Windows[^1]);
        if (
            _witness.HasArrived
            && _witness.Features.FirstOrDefault(feature => feature.OpenWindow != null)
                is { Countdown: > 0 and < MaxAbsenceSeconds } ending
            && _random.Next(IsLazy ? 3 : 30) == 0
        )
            _host.Clock.UtcNow += TimeSpan.FromSeconds(ending.Countdown);
    }

    void Explore()
    {
        if (_curiosity-- > 0)
        {
            if (_random.Next(4) == 0)
                _host.Wheel(_host.Canvas.Size / 2, _random.Next(-12, 5));
            Ask(PlayBoard);
            Ask(Hand.PressAny);
        }
        // Escape closes most windows. The others want a press, and those of tutorials a particular one.
        else if (_curiosity > -4 && HasWindow || _random.Next(3) == 0)
            _host.Press(Key.Escape);
        else if (_random.Next(3) == 0)
            Ask(Hand.ClickAnywhere);
        else
            Ask(Hand.PressAny);
    }

    void Ask(Action press)
    {
        _witness.IsAsked = true;
        press();
        _witness.IsAsked = false;
    }

    /// <summary>Takes many controls of one kind for a game, and presses some, until another window opens.</summary>
    void PlayBoard()
    {
        var window = _witness.Windows.Count;
        for (var moves = _random.Next(4); moves > 0 && _witness.Windows.Count == window; moves--)
        {
            if (
                Hand.Reachable().GroupBy(Hand.NameOf).FirstOrDefault(kind => kind.Count() >= BoardSize) is not { } board
            )
                return;
            _host.Click(board.MinBy(_ => _random.Next())!);
            Hand.Pause();
        }
    }

    void SitOutLastChance()
    {
        for (var frame = 0; frame < 150 && Level is { Locked: not LockedValue.None }; frame++)
            Hand.Pause(1);
    }

    void CountAction()
    {
        if (++_actionsInWindows <= Patience)
            return;
        TakePicture($"stuck-{_habits.Seed}-{_diary.Complaints.Count}");
        throw new TimeoutException(
            $"The screen cannot be left. It offers: {string.Join(", ", Hand.Reachable().Select(Hand.NameOf))}"
        );
    }

    void TakePicture(string name)
    {
        if (_habits.Pictures == null || File.Exists(Path.Combine(_habits.Pictures, $"{name}.png")))
            return;
        _host.Step(15);
        _host.Shot(Path.Combine(_habits.Pictures, $"{name}.png"));
    }
}
