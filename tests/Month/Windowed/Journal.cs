using System.Diagnostics;

namespace Month;

/// <summary>What the player of a journal has.</summary>
/// <param name="Items">The numbers of the items that last.</param>
/// <param name="Purchases">How many purchases were granted.</param>
/// <param name="Pending">The rewards that are stored but not paid, as payload and source.</param>
sealed record Possessions(int Level, string Items, int Purchases, List<string> Pending);

/// <summary>
/// Compares what a killed game had with what the next start loads. All that was saved must be there, each reward must
/// be paid once, and each won level must have one.
/// </summary>
sealed class Journal(Action<string> complain)
{
    public const char State = '=';
    public const char Payment = '+';
    public const char Order = '$';

    /// <summary>A save that takes longer on a busy machine counts as lost.</summary>
    static readonly TimeSpan MaxDelay = TimeSpan.FromSeconds(3);

    readonly HashSet<string> _payments = [];
    readonly HashSet<string> _paid = [];
    readonly HashSet<string> _wins = [];

    /// <summary>The last life that reached the loaded profile. How much of it was saved shows at the next start.</summary>
    List<Entry> _open = [];
    long _end;
    int _orders;
    Possessions? _first,
        _last;

    /// <summary>The longest time before a kill of which nothing was saved.</summary>
    public TimeSpan LongestDelay { get; private set; }

    /// <summary>The kills before which something was not saved yet.</summary>
    public int UnsavedKills { get; private set; }

    public int Purchases => _last!.Purchases - _first!.Purchases;
    public int Wins => _last!.Level - _first!.Level;
    public int Payments => _payments.Count;

    /// <param name="end">When the game was killed, as a timestamp of the stopwatch.</param>
    public void Add(IEnumerable<string> lines, long end)
    {
        List<Entry> life = [.. lines.Select(Parse)];
        if (life.Find(entry => entry.Has != null)?.Has is not { } loaded)
            return;
        if (_last != null)
            Settle(loaded);
        _first ??= loaded;
        _last = loaded;
        // The wins of the journal's first state were paid before.
        if (_wins.Count != loaded.Level - _first.Level)
            complain($"{loaded.Level - _first.Level} levels were won, but {_wins.Count} were paid");
        (_open, _end) = (life, end);
    }

    /// <summary>Checks, after the last life, that every accepted order was granted.</summary>
    public void Close()
    {
        if (Purchases < _orders)
            complain($"{_orders} orders were placed, but {Purchases} were granted");
    }

    static Entry Parse(string line)
    {
        var parts = line[1..].Split(' ', 2);
        return new(line[0], long.Parse(parts[0]), parts[1]);
    }

    /// <summary>Finds what was saved of the last life, and checks that it fits together.</summary>
    void Settle(Possessions loaded)
    {
        var saved = _open.FindLastIndex(entry => entry.Has is { } had && AreEqual(had, loaded));
        if (saved < 0 && _open.FindLast(entry => entry.Has != null)?.Has is { } last && !IsGrantOf(last, loaded))
        {
            complain($"The game had {Describe(last)}, but the next start loads {Describe(loaded)}");
            return;
        }
        var kept = saved < 0 ? _open : _open[..(saved + 1)];
        if (_open.Skip(kept.Count).FirstOrDefault(entry => entry.Has != null) is { } lost)
        {
            var delay = Stopwatch.GetElapsedTime(lost.Time, _end);
            UnsavedKills++;
            LongestDelay = delay > LongestDelay ? delay : LongestDelay;
            if (delay > MaxDelay)
                complain($"{Describe(lost.Has!)} was not saved in {delay.TotalSeconds:0.0} s");
        }
        _orders += _open.Count(entry => entry.Kind == Order && Stopwatch.GetElapsedTime(entry.Time, _end) > MaxDelay);
        IEnumerable<string> pending = [];
        foreach (var entry in kept)
        {
            if (entry.Kind == Payment)
                Pay(entry.Text);
            if (entry.Has is not { } had)
                continue;
            foreach (var reward in pending.Except(had.Pending).Where(reward => !_paid.Contains(reward)))
                complain($"The reward {reward} was lost");
            pending = had.Pending;
            _wins.UnionWith(pending.Where(IsWin));
        }
        _wins.UnionWith(loaded.Pending.Where(IsWin));
    }

    void Pay(string payment)
    {
        var reward = payment.Split(' ')[0];
        _paid.Add(reward);
        if (IsWin(reward))
            _wins.Add(reward);
        if (!_payments.Add(payment))
            complain($"{payment} was paid twice");
    }

    static bool IsWin(string reward) => reward.EndsWith($"@{TransactionSource.LEVEL_WIN}");

    /// <summary>The game saves a purchase before it reports it, so it may be killed in between.</summary>
    static bool IsGrantOf(Possessions had, Possessions loaded) =>
        AreEqual(had with { Purchases = had.Purchases + 1, Pending = loaded.Pending }, loaded)
        && !had.Pending.Except(loaded.Pending).Any();

    static bool AreEqual(Possessions one, Possessions other) => Describe(one) == Describe(other);

    static string Describe(Possessions had) => Json.Serialize(had);

    sealed record Entry(char Kind, long Time, string Text)
    {
        public Possessions? Has { get; } = Kind == State ? Json.Deserialize<Possessions>(Text) : null;
    }
}
