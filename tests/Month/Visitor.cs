using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Game.Meta.Building;
using Game.Tutorials;
using Game.Tutorials.UI;
using Kernel.Level;

namespace Month;

/// <summary>
/// Plays one visit with the mouse and the keyboard. It knows no feature: it presses what it sees, prefers what it has
/// pressed least, and leaves a window when it has seen enough.
/// </summary>
sealed class Visitor(Player player, Habits habits, Diary diary, Random random)
{
    /// <summary>The actions after which a screen counts as one that cannot be left.</summary>
    const int Patience = 250;

    const int BoardSize = 4;

    static readonly string[] Avoided = ["settings.deleteprogress", "quit.btn.yes", "settings.language", "Admin"];
    static readonly Key[] Keys = [Key.Escape, Key.Enter, Key.Tab, Key.Space, Key.Left, Key.Down];

    readonly HeadlessHost _host = player.Host;
    LevelRun? _run;
    int _levels,
        _errands,
        _curiosity,
        _actionsInWindows,
        _windowsSeen,
        _refusedPlays;
    bool _hasArrived;

    /// <summary>The windows that opened by themselves before the player could do anything else.</summary>
    public List<string> Announcements { get; } = [];

    bool IsSwitching => _host.Get<IGameStateManager>().IsSwitching;

    static bool IsBeingTaught =>
        InjectionContext.Instance.Container!.TryGet<TutorialManager>()?.IsActive<ITutorialScript>() == true;

    /// <summary>The level, if no window covers it.</summary>
    LevelModel? Level =>
        IsSwitching || _host.Get<WindowManager>().IsAnyShown
            ? null
            : InjectionContext.Instance.Container!.TryGet<LevelModel>();

    /// <summary>The level, if nothing covers it.</summary>
    LevelModel? OpenLevel => _host.Canvas.PickAt(_host.Canvas.Size / 2) is LevelView ? Level : null;

    Pressable? OpenPlayButton =>
        player.IsAtHome && !_host.Get<WindowManager>().IsAnyShown
            ? Reachable().Find(control => control.Object.FindInParents<PlayButton>() != null)
            : null;

    public void Arrive() =>
        _host.Until(() => !IsSwitching && _host.Get<IGameStateHolder>().CurrState is { Name: not nameof(InitState) });

    /// <summary>Plays until it has begun so many levels and is back home, or has no lives left.</summary>
    public void Play(int levels, int actions)
    {
        _errands = random.Next(2, 8);
        for (; actions > 0; actions--)
        {
            if (habits.Monkey && random.Next(3) == 0)
                Fumble();
            if (OpenLevel is { Locked: LockedValue.None, IsBlockedUserInput: false } level)
                PlayLevel(level);
            else if (Pause() && OpenPlayButton is { } button)
            {
                if (_errands <= 0 && (_levels >= levels || _refusedPlays > 2))
                    return;
                BeAtHome(button);
            }
            else
                LookAround();
        }
    }

    bool Pause()
    {
        _host.Step(14);
        return true;
    }

    void PlayLevel(LevelModel level)
    {
        if (_run == null || _run.Request != level.GameParams)
        {
            _run = new(player, random, isCareful: random.Next(5) > 0);
            _levels++;
            _errands = random.Next(4);
            _refusedPlays = 0;
        }
        _hasArrived = true;
        if (_run.Tap())
            _actionsInWindows = 0;
        if (_run.NeedsHelp || IsBeingTaught && random.Next(3) == 0)
        {
            CountAction();
            PressAny();
        }
    }

    void BeAtHome(Pressable play)
    {
        _hasArrived = true;
        _actionsInWindows = 0;
        if (_errands-- > 0)
            PressAny();
        else
        {
            _refusedPlays++;
            _host.Click(play);
        }
    }

    void LookAround()
    {
        if (_windowsSeen < diary.Windows.Count)
        {
            _windowsSeen = diary.Windows.Count;
            // Some windows can only be left by answering the question that they open.
            _curiosity = _actionsInWindows % 60 > 30 || !_hasArrived && _actionsInWindows < 60 ? 0 : random.Next(6);
            if (!_hasArrived)
                Announcements.Add(diary.Windows[^1]);
            TakePicture(diary.Windows[^1]);
        }
        CountAction();
        if (IsSwitching || _host.Loop.Input.IsBlocked)
            return;
        if (Level is { Locked: not LockedValue.None } && random.Next(4) > 0)
            SitOutLastChance();
        // A level that takes no taps may be waiting for a booster's target.
        else if (OpenLevel is { Locked: LockedValue.None or LockedValue.LoseSoft } level)
        {
            if (level.AllContainers.SelectMany(container => container.Slots).MinBy(_ => random.Next()) is { } cell)
                player.Click(cell);
        }
        else if (_curiosity-- > 0)
        {
            if (random.Next(4) == 0)
                _host.Wheel(_host.Canvas.Size / 2, random.Next(-12, 5));
            PlayBoard();
            PressAny();
        }
        else if (_host.FindAll<HandAdvisor>() is [var hand, ..] && random.Next(2) == 0)
            _host.Click(Vector2.Transform(Vector2.Zero, hand.Pivot.ToView));
        // Escape closes most windows. The others want a press, and those of tutorials a particular one.
        else if (_curiosity > -4 && _host.Get<WindowManager>().IsAnyShown || random.Next(3) == 0)
            _host.Press(Key.Escape);
        else if (random.Next(3) == 0)
            _host.Click(AnyPoint());
        else
            PressAny();
    }

    /// <summary>Takes many controls of one kind for a game, and plays it for a while or until another window opens.</summary>
    void PlayBoard()
    {
        var window = diary.Windows.Count;
        for (var moves = random.Next(30); moves > 0 && diary.Windows.Count == window; moves--)
        {
            if (Reachable().GroupBy(NameOf).FirstOrDefault(kind => kind.Count() >= BoardSize) is not { } board)
                return;
            _host.Click(board.MinBy(_ => random.Next())!);
            Pause();
        }
    }

    void SitOutLastChance()
    {
        for (var frame = 0; frame < 300 && Level is { Locked: not LockedValue.None }; frame++)
            _host.Step();
    }

    void CountAction()
    {
        if (++_actionsInWindows <= Patience)
            return;
        TakePicture($"stuck-{habits.Seed}-{diary.Complaints.Count}");
        throw new TimeoutException(
            $"The screen cannot be left. It offers: {string.Join(", ", Reachable().Select(NameOf))}"
        );
    }

    void PressAny()
    {
        var control = Reachable()
            .MinBy(control => (1 + diary.Presses.GetValueOrDefault(NameOf(control))) * random.NextDouble());
        if (control == null)
            return;
        diary.Presses[NameOf(control)] = diary.Presses.GetValueOrDefault(NameOf(control)) + 1;
        _host.Click(control);
    }

    void Fumble()
    {
        var point = AnyPoint();
        if (_host.Canvas.PickAt(point) is Pressable control && IsAvoided(control))
            return;
        if (random.Next(4) == 0 && !_host.FindAll<Pressable>().Exists(IsAvoided))
            _host.Press(Keys[random.Next(Keys.Length)]);
        else if (random.Next(4) == 0)
            _host.Drag(point, AnyPoint(), frames: 3);
        else
            _host.Click(point);
    }

    Vector2 AnyPoint() => _host.Canvas.Size * new Vector2(random.NextSingle(), random.NextSingle());

    List<Pressable> Reachable() =>
        _host
            .FindAll<Pressable>()
            .FindAll(control =>
                control.IsUsable
                && _host.Canvas.PickAt(Vector2.Transform(control.Size / 2, control.ToView)) == control
                && !IsAvoided(control)
            );

    bool IsAvoided(Pressable control)
    {
        var name = NameOf(control);
        return Avoided.Any(name.Contains) || !habits.Buys && name.Contains("purchase.demo.take");
    }

    static string NameOf(Pressable control) =>
        $"{control.Object.FindInParents<IUIComponent>()?.GetType().Name}/{control.GetType().Name}/{control.Object.Find<Label>()?.Key}";

    void TakePicture(string name)
    {
        if (habits.Pictures == null || File.Exists(Path.Combine(habits.Pictures, $"{name}.png")))
            return;
        _host.Step(30);
        _host.Shot(Path.Combine(habits.Pictures, $"{name}.png"));
    }
}
