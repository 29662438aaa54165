using Game.Core;
using Game.Economy.Purchasing;
using Game.Events.DailyLevels;
using Game.Events.PictureGallery;
using Game.Items;
using Game.Meta.Quests;
using Game.Quests;
using Game.Services.Analytics;
using Kernel.Level;

namespace Month;

/// <summary>Follows what the player has won or paid for, over all starts of the game, until it has been paid once.</summary>
sealed class Claims(Diary diary, Ledger ledger) : ITick
{
    /// <summary>A prize that is won this long before a kill, and again at the next start, counts as the same.</summary>
    const long EchoSeconds = 30;

    /// <summary>The visits that a reward may wait through.</summary>
    const int MaxWaits = 2;

    /// <summary>The game drops a prize that has been pending for this long, which a jump of the clock can bring about.</summary>
    const long RetentionSeconds = 30L * TimeMachine.DAY_IN_S;

    /// <summary>What the rewards for winning a level are booked under, in the main game and in the level modes.</summary>
    static readonly string[] WinSources =
    [
        TransactionSource.LEVEL_WIN,
        DailyLevelsWinLoseManager.WinSource,
        PictureBoxWinLoseManager.WinSource,
    ];

    /// <summary>The analytics properties that tell equal prizes apart, such as those of two levels of a pass.</summary>
    static readonly string[] Places =
    [
        "offer_id",
        "item",
        "reward_number",
        "reward_type",
        "reward_stage",
        "day_reward_number",
        "total_streak_reward_number",
        "currency_balance",
    ];

    readonly Dictionary<string, Claim> _open = [];
    readonly Dictionary<string, List<IPack>> _paid = [];
    readonly HashSet<string> _payments = [];
    readonly HashSet<string> _known = [];
    readonly List<(string Prize, long Time)> _recent = [];

    /// <summary>The prizes of this frame. Analytics may report them after they are paid.</summary>
    readonly List<(string Payload, string Prize)> _news = [];
    List<string> _beforeKill = [];
    DependencyContainer _project = null!;
    GameParams? _lastWon;
    int _unpaidWins,
        _undeliveredOrders;

    /// <summary>The number of levels won, once the first game has started.</summary>
    int? _level;

    /// <summary>Called when a level or a prize has been won, or an order placed.</summary>
    public Action? Gained { get; set; }

    /// <summary>The prizes so far, without those for winning a level.</summary>
    public int Prizes { get; private set; }

    int Level => _project.Get<IProgressionManager>().GlobalLevelID;

    public void Install(DependencyContainer project)
    {
        _project = project;
        project.Bind(this).Eager();
    }

    public void Tick(float dt) => Observe();

    void Observe()
    {
        if (
            ledger.IsClosed
            || _project.Get<IGameStateHolder>().CurrState is not { } state
            || state == typeof(InitState)
        )
            return;
        NotePending();
        LookForEchoes();
        // The win counts from the moment in which the board is cleared, whether or not the game has recorded it.
        if (
            InjectionContext.Instance.Container?.TryGet<LevelModel>() is { Locked: LockedValue.Win } cleared
            && cleared.GameParams != _lastWon
        )
        {
            _lastWon = cleared.GameParams;
            NoteWin();
            if (state == typeof(CoreState))
                _level++;
        }
        // A skipped level is not cleared, but pays like a won one.
        else if (Level > _level)
            NoteWin();
        _level = Math.Max(Level, _level ?? 0);
    }

    void NoteWin()
    {
        _unpaidWins++;
        Gained?.Invoke();
    }

    /// <summary>Complains of each reward that has stopped being pending without being paid. Call it between frames.</summary>
    public void Check()
    {
        Observe();
        var pending = NotePending();
        foreach (
            var (payload, claim) in _open
                .Where(open => !pending.Any(record => record.Reward.Payload == open.Key))
                .ToList()
        )
        {
            _open.Remove(payload);
            var paid = Transaction.Merge(_paid.GetValueOrDefault(payload) ?? []);
            if (
                claim.Packs.Find(pack => !paid.Exists(payment => Covers(payment, pack))) is { } lost
                && (claim.IsPaidFor || TimeMachine.NowUnixSeconds() <= claim.Time + RetentionSeconds)
                && !ledger.TrustsBalances
            )
                diary.Complain($"{lost} from {claim.Source} was lost");
        }
    }

    /// <summary>Checks, once the player has arrived, that the wins and orders of the last visit have counted.</summary>
    public void CheckArrival()
    {
        Check();
        if (!ledger.TrustsBalances)
        {
            if (_unpaidWins != 0)
                diary.Complain($"A win before level {Level + 1} was {(_unpaidWins > 0 ? "not paid" : "paid twice")}");
            if (Level < _level)
                diary.Complain($"The win of level {_level} was lost");
            if (_undeliveredOrders != 0)
                diary.Complain($"An order was {(_undeliveredOrders > 0 ? "not delivered" : "delivered twice")}");
        }
        Accept();
        _beforeKill = [];
        foreach (var claim in _open.Values.Where(claim => claim.Packs.Count > 0 && ++claim.Waits > MaxWaits))
            diary.Complain($"{claim.Packs[0]} from {claim.Source} stays pending");
    }

    /// <summary>Takes the levels and orders so far as settled.</summary>
    public void Accept()
    {
        _unpaidWins = _undeliveredOrders = 0;
        _level = Level;
    }

    public void NoteKill()
    {
        LookForEchoes();
        _beforeKill =
        [
            .. _recent
                .Where(won => Math.Abs(TimeMachine.NowUnixSeconds() - won.Time) <= EchoSeconds)
                .Select(won => won.Prize),
        ];
    }

    static bool Covers(IPack payment, IPack owed) =>
        payment.Reference == owed.Reference
        && (payment, owed) switch
        {
            (CountPack paid, CountPack due) => paid.Amount >= due.Amount,
            (UnlimitedPack paid, UnlimitedPack due) => paid.Period >= due.Period,
            _ => payment.GetType() == owed.GetType(),
        };

    IReadOnlyList<RewardRecord> NotePending()
    {
        var pending = _project.Get<IProfileManager>().Get<RewardProfile>().Records;
        foreach (var record in pending)
            if (
                record.Reward.Payload is { } payload
                && _open.GetValueOrDefault(payload)?.IDs.Contains(record.Reward.ID) != true
            )
                Open(payload, record.Source, record.Reward);
        return pending;
    }

    void Open(string payload, string? source, Reward reward)
    {
        var ids = _open.GetValueOrDefault(payload)?.IDs ?? [];
        ids.Add(reward.ID);
        // Points that come too late for their event are dropped with it.
        _open[payload] = new(
            source,
            Transaction.Merge(reward.Packs.Where(pack => ledger.IsLasting(pack.Reference))),
            ids
        )
        {
            IsPaidFor = reward.Type == TransactionType.Paid,
        };
        NoteWon(payload, source, reward.Type, reward.Packs);
    }

    void NoteWon(string payload, string? source, TransactionType type, IEnumerable<IPack> packs)
    {
        if (type == TransactionType.Void || source == TransactionSource.RECHARGE)
            return;
        var gains = Transaction.Merge(packs.Where(pack => pack is not CountPack { Amount: <= 0 }));
        if (WinSources.Contains(source))
        {
            if (
                type == TransactionType.Game
                && gains.Exists(pack => pack.Reference == GameItems.Coins)
                && _known.Add(payload)
            )
                _unpaidWins--;
            return;
        }
        if (!gains.Exists(pack => ledger.IsLasting(pack.Reference)) || !_known.Add(payload))
            return;
        _news.Add((payload, $"{string.Join(", ", gains)} from {source}"));
        Prizes++;
        Gained?.Invoke();
    }

    void LookForEchoes()
    {
        foreach (var (payload, won) in _news)
        {
            var prize = $"{PlaceOf(payload)}{won}";
            if (_beforeKill.Contains(prize) && !ledger.TrustsBalances)
                diary.Complain($"{prize} was won again after a kill");
            _recent.Add((prize, TimeMachine.NowUnixSeconds()));
        }
        _news.Clear();
    }

    string PlaceOf(string payload) =>
        string.Concat(
            _project
                .Get<QMXImpl>()
                .Held.Where(call => call.Properties.GetValueOrDefault("payload") == payload)
                .SelectMany(call => call.Properties)
                .Where(property => Places.Contains(property.Key))
                .Select(property => $"{property.Key} {property.Value}: ")
                .Distinct()
        );

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        if (ledger.IsClosed)
            return;
        var payload = transaction.Payload;
        NoteWon(payload, transaction.Source, transaction.Type, transaction.Packs);
        _paid[payload] = [.. _paid.GetValueOrDefault(payload) ?? [], .. transaction.Packs];
        foreach (var pack in transaction.Packs.Where(pack => !pack.Empty && pack is not CountPack { Amount: < 0 }))
            if (!_payments.Add($"{payload} {pack}") && !ledger.TrustsBalances)
                diary.Complain($"{pack} from {transaction.Source} was paid twice");
    }

    /// <summary>New quests may pay the same points as those that were just settled.</summary>
    [EventHandler(DailyQuestEvent.QUESTS_UPDATED)]
    void OnNewQuests()
    {
        if (ledger.IsClosed)
            return;
        LookForEchoes();
        _beforeKill.RemoveAll(IsFromQuests);
        _recent.RemoveAll(won => IsFromQuests(won.Prize));

        static bool IsFromQuests(string prize) =>
            prize.EndsWith($" from {DailyQuestMetaManager.Source}")
            || prize.EndsWith($" from {WeeklyQuestModel.Source}");
    }

    [EventHandler(WindowEvent.HIDE_COMPLETION)]
    void OnWindowHidden(WindowEvent e)
    {
        if (ledger.IsClosed || e.Model is not DemoStoreWindowModel { IsAccepted: true })
            return;
        _undeliveredOrders++;
        Gained?.Invoke();
    }

    [EventHandler(PurchaseEvent.SUCCESS)]
    void OnPurchase(PurchaseEvent e)
    {
        if (ledger.IsClosed)
            return;
        _undeliveredOrders--;
        NotePending();
    }

    /// <param name="IDs">The pending rewards that were seen under the payload. The last one replaces the others.</param>
    sealed record Claim(string? Source, List<IPack> Packs, HashSet<string> IDs)
    {
        public long Time { get; } = TimeMachine.NowUnixSeconds();
        public bool IsPaidFor { get; init; }
        public int Waits { get; set; }
    }
}
