using System.Diagnostics;
using Engine.Desktop;
using Engine.Graphics;
using Game.Art;
using Game.Economy.Purchasing;
using Game.Items;
using Game.Shell;
using Kernel.Level;
using Kernel.View;

namespace Month;

/// <summary>
/// Plays the published game in a process of its own until it is killed, and keeps a journal of what the player has. Each
/// state is in the journal before it is saved.
/// </summary>
sealed class Victim(Loop loop, Canvas canvas, DependencyContainer project, Victim.Orders orders) : ITick, ILateTick
{
    public const string OrdersVariable = "LOOPLINE_VICTIM";

    const string Title = "Loopline";
    const float StepSeconds = 0.1f;

    /// <summary>The time within which a write follows what was won.</summary>
    static readonly TimeSpan Reach = TimeSpan.FromMilliseconds(60);

    /// <summary>Without the lives, which come back with time.</summary>
    static readonly List<ItemReference> Counted =
    [
        .. GameItems.All.Where(item => item != GameItems.Lives).Select(item => (ItemReference)item),
    ];

    static readonly string[] Avoided = ["settings.deleteprogress", "quit.btn.yes", "settings.language"];

    readonly Cursor _cursor = new(loop, canvas, Title);
    readonly Random _random = new(orders.Seed);
    readonly StreamWriter _journal = new(
        new FileStream(orders.Journal, FileMode.Append, FileAccess.Write, FileShare.Read, bufferSize: 0)
    )
    {
        AutoFlush = true,
    };
    string _last = "";
    int _prizes;
    Task? _run;
    bool _isLoaded,
        _isDying;

    /// <summary>Just before the profile is saved.</summary>
    int ILateTick.LateTickOrder => int.MaxValue - 1;

    /// <summary>Starts the game as its own program does.</summary>
    public static int Play(string orders) =>
        DesktopGame.RunSingleInstance(
            Title,
            project =>
            {
                GameInstaller.Install(project);
                project.Bind(Json.Deserialize<Orders>(orders)!);
                project.Bind<Victim>().Eager();
            },
            new(LogoArt.AppIcon, SplashScreen.Show),
            ""
        );

    public void Tick(float dt) => _run ??= Go();

    public void LateTick(float dt)
    {
        if (_isLoaded)
            Note();
    }

    async Task Go()
    {
        while (true)
        {
            Log.Guard(Act);
            await loop.DelayUnscaled(StepSeconds);
        }
    }

    void Act()
    {
        var scene = InjectionContext.Instance.Container;
        if (_cursor.Click("purchase.demo.take"))
            return;
        if (
            scene?.TryGet<LevelModel>() is { Locked: LockedValue.None } level
            && !project.Get<WindowManager>().IsAnyShown
            && _random.Next(10) > 0
        )
            _cursor.ClickWrongBlock(level, scene.Get<ViewManager>());
        else if (_random.Next(3) == 0)
            _cursor.Press(_random.Next(5) == 0 ? "Escape" : "Return");
        else
            PressAny();
    }

    /// <summary>Presses any control, more likely one that sells something.</summary>
    void PressAny()
    {
        var controls = _cursor
            .FindAll<Pressable>()
            .FindAll(control =>
                control.IsUsable
                && canvas.PickAt(Hand.CenterOf(control)) == control
                && !Avoided.Contains(Hand.KeyOf(control))
            );
        if (controls.MinBy(control => _random.NextDouble() / (IsPrice(control) ? 5 : 1)) is { } any)
            _cursor.Click(Hand.CenterOf(any));
    }

    static bool IsPrice(Pressable control) => control.Object.Find<Label>()?.Words.Contains('$') == true;

    /// <summary>Writes down what the player has, if it has changed.</summary>
    void Note()
    {
        var items = project.Get<ItemManager>();
        var profiles = project.Get<IProfileManager>();
        var pending = profiles
            .Get<RewardProfile>()
            .Records.Where(record => record.Reward.Packs.Any(pack => IsCounted(pack.Reference)))
            .Select(record => $"{record.Reward.Payload}@{record.Source}")
            .Order(StringComparer.Ordinal)
            .ToList();
        var possessions = new Possessions(
            project.Get<IProgressionManager>().GlobalLevelID,
            string.Join(' ', Counted.Select(items.CountOf)),
            profiles.Get<PaymentProfile>().PaymentCNT,
            pending
        );
        var text = Json.Serialize(possessions);
        if (text == _last)
            return;
        Write(Journal.State, text);
        _last = text;
        var prizes = possessions.Level + possessions.Purchases + pending.Count;
        if (prizes > _prizes && _prizes > 0)
            DieWriting();
        _prizes = prizes;
    }

    static bool IsCounted(ItemReference item) => Counted.Contains(item);

    void Write(char kind, string text) => _journal.WriteLine($"{kind}{Stopwatch.GetTimestamp()} {text}");

    /// <summary>Kills the process in one of the writes that follow, if that is its order.</summary>
    void DieWriting()
    {
        if (!orders.DiesWriting || _isDying || _random.Next(3) == 0)
            return;
        _isDying = true;
        // Most writes follow at once.
        var delay = _random.Next(3) == 0 ? _random.NextDouble() * Reach : TimeSpan.Zero;
        var rest = TimeSpan.FromMilliseconds(_random.NextDouble());
        new Thread(() =>
        {
            var start = Stopwatch.GetTimestamp();
            SpinWait.SpinUntil(() => Stopwatch.GetElapsedTime(start) > delay);
            SpinWait.SpinUntil(() => Directory.GetFiles(Persistence.PATH, "*.tmp").Length > 0, Reach);
            start = Stopwatch.GetTimestamp();
            SpinWait.SpinUntil(() => Stopwatch.GetElapsedTime(start) > rest);
            Process.GetCurrentProcess().Kill();
        }).Start();
    }

    [EventHandler(ProfileEventSignal.LOADED)]
    void OnLoaded()
    {
        _isLoaded = true;
        Note();
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        foreach (var pack in transaction.Packs.Where(pack => !pack.Empty && IsCounted(pack.Reference)))
            if (pack is not CountPack { Amount: < 0 })
                Write(Journal.Payment, $"{transaction.Payload}@{transaction.Source} {pack}");
        Note();
    }

    [EventHandler(WindowEvent.HIDE_COMPLETION)]
    void OnWindowHidden(WindowEvent e)
    {
        if (e.Model is not DemoStoreWindowModel { IsAccepted: true })
            return;
        Write(Journal.Order, "");
        DieWriting();
    }

    /// <param name="Journal">The file to write.</param>
    /// <param name="DiesWriting">Whether to die while a prize or a purchase is written.</param>
    public sealed record Orders(string Journal, int Seed, bool DiesWriting);
}
