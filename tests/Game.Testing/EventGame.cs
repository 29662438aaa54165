using Engine.Testing;
using Game.Home;
using Game.Items;
using Game.Meta.LiveOps;

namespace Game.Testing;

/// <summary>The whole game with a calendar of one campaign, which begins now. It survives restarts.</summary>
public sealed class EventGame : IDisposable
{
    const int QuietFrames = 90;

    readonly Type _modelType;
    readonly List<WindowModel> _open = [];
    readonly List<string> _signals = [];
    HeadlessHost? _host;

    /// <param name="row">The campaign's row of the calendar, as JSON.</param>
    /// <param name="install">Adds to or changes the game's services at every start.</param>
    public EventGame(Type modelType, string row, Action<DependencyContainer>? install = null)
    {
        _modelType = modelType;
        Installation = new(project =>
        {
            Calendar!.Install(project);
            QuietPass.Lift(project);
            _open.Clear();
            project.Bind(new Recorder(this)).Eager();
            install?.Invoke(project);
        });
        Calendar = new TestCalendar(Installation.Device.Clock.UtcNow.AddMinutes(-1)).SetRows(row);
    }

    public Installation Installation { get; }
    public TestCalendar Calendar { get; }
    public Player Player => Installation.Player;
    public HeadlessHost Host => Installation.Host;

    /// <summary>All transactions and windows since the first start.</summary>
    public List<Transaction> Transactions { get; } = [];
    public List<WindowModel> Windows { get; } = [];

    public FeatureManager Manager =>
        Host.Services.All<FeatureManager>().Find(m => m.ModelType.IsAssignableFrom(_modelType))!;
    public CampaignFeatureModel? Model => Manager.GetModel<CampaignFeatureModel>(_modelType.IsInstanceOfType);

    /// <summary>The signals since the first start, such as "ACTIVATED".</summary>
    public IEnumerable<string> Signals => _signals.Concat(SignalsOf(_host));

    /// <summary>Starts or restarts the game and lets its campaigns load.</summary>
    public EventGame Start(params IEnumerable<string> errors)
    {
        _signals.AddRange(SignalsOf(_host));
        _host = Installation.Launch(errors).Host;
        // Tests that expect an error leave out a field by renaming its key.
        if (errors.Any())
            _host.Tolerate("has no key");
        Player.WaitForStart();
        Host.Step(60);
        return this;
    }

    /// <summary>Starts the game and goes home, with the number on the play button.</summary>
    public EventGame StartAtHome(int level)
    {
        Start().Player.SkipTo(level);
        Player.GoHome();
        return this;
    }

    /// <summary>Moves the clock, and lets the manifest and the one-second watches notice it.</summary>
    public void Jump(TimeSpan time)
    {
        Installation.Wait(time);
        Host.Step(150);
    }

    /// <summary>Returns how much of an item a source has paid; coins by default.</summary>
    public int PaidBy(string source, ItemReference? item = null) =>
        Transactions
            .Where(transaction => transaction.Source == source)
            .SelectMany(transaction => transaction.Packs.OfType<ConsumablePack>())
            .Where(pack => pack.Reference == (item ?? GameItems.Coins))
            .Sum(pack => pack.Amount);

    /// <summary>Grants points of the run's first score item, as won levels do.</summary>
    public void Score(int points)
    {
        var item = ((LiveEventModel)Model!).Config.ScoreConfigs[0].ScoreReference;
        Host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(item, points), "test"));
    }

    /// <summary>Returns whether a window belongs to the feature, judged by its class.</summary>
    public bool IsOwn(WindowModel window) =>
        window is FeatureWindowModel small
            ? _modelType.IsInstanceOfType(small.Feature)
            : window == Model?.OpenWindow || window.GetType().Namespace!.StartsWith(_modelType.Namespace!);

    /// <summary>Steps until one of the feature's windows is open, and closes any other that comes first.</summary>
    public WindowModel WaitForWindow()
    {
        Host.Until(
            () =>
            {
                if (_open is [.., { ShowCompletion.Succeeded: true } top] && !IsOwn(top))
                    Host.Press(Key.Escape);
                return _open is [.., { ShowCompletion.Succeeded: true, HideInitiation.IsDone: false } own]
                    && IsOwn(own);
            },
            frames: 3000
        );
        Host.Step(5);
        return _open[^1];
    }

    /// <summary>Presses Escape in every window and tab until nothing has opened for a while.</summary>
    public void CloseWindows()
    {
        var quiet = 0;
        Host.Until(() =>
        {
            var isCovered = _open.Count > 0 || Host.FindAll<TabPage>().Exists(page => page.IsShown);
            quiet = isCovered || Player.IsBuilding ? 0 : quiet + 1;
            if (isCovered)
                Host.Press(Key.Escape);
            Host.Step(isCovered ? 20 : 0);
            return quiet > QuietFrames;
        });
    }

    public void Dispose()
    {
        using (Calendar)
            Installation.Dispose();
    }

    static IEnumerable<string> SignalsOf(HeadlessHost? host) =>
        from line in host?.Lines ?? []
        where line.Contains(" - Signal ")
        select line[(line.LastIndexOf('.') + 1)..];

    sealed class Recorder(EventGame game)
    {
        [EventHandler(TransactionEvent.COMPLETE)]
        void OnTransaction(Transaction transaction) => game.Transactions.Add(transaction);

        [EventHandler(WindowEvent.SHOW_PREPARATION)]
        void OnShow(WindowEvent e)
        {
            game._open.Add(e.Model);
            game.Windows.Add(e.Model);
        }

        [EventHandler(WindowEvent.HIDE_COMPLETION)]
        void OnHide(WindowEvent e) => game._open.Remove(e.Model);
    }
}
