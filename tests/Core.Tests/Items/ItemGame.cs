/*
 * Runs the item services on a headless host, with helpers to apply packs, move time and read the
 * stored profile. Device and Reports belong to the fixture and outlive a host, so calling Start
 * again acts like closing and reopening the game with the same saved data. ItemListener notes item
 * events and Reports notes analytics, and the tests read both as text.
 */
using Engine.Testing;
using Newtonsoft.Json.Linq;

namespace Core.Tests.Items;

/// <summary>A fixture with only items: coins, hearts that recharge every 1,800 s up to 5, and a hat.</summary>
sealed class ItemGame : IDisposable
{
    public static readonly Item Coins = new("coins-guid", "Coins", null);
    public static readonly Item Hearts = new("hearts-guid", "Hearts", null);
    public static readonly Item Hat = new("hat-guid", "Hat", null);

    /// <summary>
    /// Holds the clock and the data folder, so time moved between two starts counts as time with
    /// the game closed.
    /// </summary>
    public readonly TestDevice Device = new();
    public readonly Reports Reports = new();
    readonly RechargeableConfig _hearts;

    public ItemGame(bool restore = true, bool cleanup = true)
    {
        _hearts = new()
        {
            Item = Hearts,
            Interval = 1800,
            Maximum = 5,
            Restore = restore,
            Cleanup = cleanup,
        };
        Start();
    }

    public HeadlessHost Host { get; private set; } = null!;
    public ItemManager Items => Host.Get<ItemManager>();
    public Rechargeable Rechargeable => Host.Get<RechargeManager>().Get(Hearts)!;
    public ItemListener ItemListener => Host.Get<ItemListener>();

    public JToken Saved(string record) => Json.Parse(Host.Get<ProfileManager>().DebugJson)["Records"]![record]!;

    /// <param name="expected">Errors that the log is expected to contain.</param>
    public void Start(params string[] expected)
    {
        // The old host must go before a new one opens the same device. On the first call, from the
        // constructor, there is none yet.
        Host?.Dispose();
        Host = new HeadlessHost(
            project =>
            {
                ProfileServices.Install(project);
                project.Bind<SilentServer>();
                RemoteConfigInstaller.Install(project);
                project.Bind<ExperienceResolver>();
                // Hat is a known item but is left out of the configured ones, so only Wardrobe
                // provides it.
                ItemsInstaller.Install(
                    project,
                    new ItemConfig
                    {
                        Hard = Coins,
                        Items = [Coins, Hearts],
                        Rechargeables = [_hearts],
                        InitialItems = [new ConsumablePack(Coins, 100), new ConsumablePack(Hearts, 5)],
                    },
                    [Coins, Hearts, Hat]
                );
                project.Bind<Wardrobe>();
                // The same instance is bound at every start, so its lines accumulate over
                // restarts.
                project.Bind(Reports, typeof(QMX));
                project.Bind<ItemInitializer>();
                project.Bind<ItemListener>().Eager();
            },
            Device
        );
        // Expected errors are registered before setup, since setup itself may log them.
        Array.ForEach(expected, Host.Expect);
        Host.Until(Host.Get<ISetupManager>().Setup([SetupID.Profile, SetupID.Items]));
        // Granting the initial items raises events too, and tests should see only their own.
        ItemListener.Events.Clear();
    }

    /// <summary>
    /// All packs go into one transaction, so they succeed or fail together, and "test" is the
    /// source seen in events and reports.
    /// </summary>
    public bool Apply(params IPack[] packs) => Items.Apply(new(TransactionType.Game, packs, "test"));

    public int Count(ItemReference item) => Items.Get<ConsumablePack>(item).Amount;

    /// <summary>Advances the clock while the game keeps running.</summary>
    public void Pass(double seconds)
    {
        // The whole span passes in one jump followed by a single step, and a negative value sets
        // the clock back.
        Device.Clock.UtcNow = Device.Clock.UtcNow.AddSeconds(seconds);
        Host.Step();
    }

    public void Dispose()
    {
        Host.Dispose();
        Device.Dispose();
    }
}

/// <summary>A provider of permanent, untracked items.</summary>
sealed class Wardrobe : AbstractItemProvider
{
    /// <summary>
    /// Coins are claimed here as well as by the configuration, which lets a test see which provider
    /// an item belongs to.
    /// </summary>
    public override IEnumerable<ItemReference> Items => [ItemGame.Hat, ItemGame.Coins];
    public override IEnumerable<ItemReference> Permanent => [ItemGame.Hat];
    public override IEnumerable<ItemReference> Untracked => [ItemGame.Hat];
}

/// <summary>Records item events and can react to the next one.</summary>
sealed class ItemListener
{
    public List<string> Events { get; } = [];
    public Action<IPack>? Answer { get; set; }

    [EventHandler(ItemEvent.CHANGED)]
    void OnChange(IPack origin, IPack result)
    {
        Events.Add($"{origin} > {result}");
        var answer = Answer;
        // Cleared before the call because the answer may apply a transaction itself. That raises
        // this event again and would otherwise recurse without end.
        Answer = null;
        answer?.Invoke(result);
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnComplete(Transaction transaction) => Events.Add(transaction.Source);
}

sealed class Reports : Game.Testing.RecordedAnalytics
{
    /// <summary>
    /// Each event becomes one line of its name and properties. The payload is left out, so
    /// comparisons cover only the remaining properties.
    /// </summary>
    public List<string> Lines =>
        Events.ConvertAll(e =>
            $"{e.Name}: {string.Join(", ", e.Properties.Where(p => p.Key != "payload").Select(p => $"{p.Key}={p.Value}"))}"
        );
}
