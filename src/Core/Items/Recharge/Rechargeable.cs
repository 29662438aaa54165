namespace Core.Items;

/// <summary>
/// An item that recharges by one per interval up to a maximum, such as lives. Configuration, record and balance are
/// looked up on each use, because any of them can be replaced at run time.
/// </summary>
public sealed class Rechargeable(
    RechargeableConfig source,
    RechargeablesExperienceSettings settings,
    ItemManager items,
    IProfileManager profile,
    EventDispatcher dispatcher
)
{
    /// <summary>The configuration it was registered with.</summary>
    internal RechargeableConfig Source => source;
    public ItemReference Item => source.Item;

    public int Current => items.CountOf(Item);
    public int Maximum => Config.Maximum + Record.GetCapacityIncrease();
    public int Missing => Math.Max(0, Maximum - Current);

    /// <summary>Seconds to recharge one item.</summary>
    public int Interval => Math.Max(1, Config.Interval - Record.GetIntervalDecrease());

    /// <summary>The current amount as a fraction of the maximum. Can exceed 1.</summary>
    public float Balance => (float)Current / Maximum;

    RechargeableConfig Config => settings.Get(source);
    RechargeableRecord Record => profile.Get<RechargeableProfile>().Get(Item);

    /// <summary>Seconds since the current interval began; 0 if the clock was set back.</summary>
    long Elapsed => Math.Max(0, TimeMachine.NowUnixSeconds() - Record.Timestamp);

    /// <summary>Returns the seconds until the next item or until <paramref name="full"/>; -1 if full.</summary>
    public long GetRechargeTime(bool full)
    {
        var missing = Missing;
        return missing == 0 ? -1 : (long)Interval * (full ? missing : 1) - Elapsed;
    }

    internal void Tick()
    {
        UpdateCapacity();
        UpdateInterval();
        Restore();
    }

    /// <summary>Reacts to a change of the item's balance.</summary>
    internal void OnItemChange(IPack origin, IPack result)
    {
        switch (origin, result)
        {
            case (ConsumablePack before, ConsumablePack after) when before.Amount >= Maximum && after.Amount < Maximum:
                Restart();
                break;

            case (UnlimitedPack, UnlimitedPack { Period: > 0 }) when Config.Restore && Missing > 0:
                Restart();
                Grant(Missing);
                break;

            case (RechargedPack before, RechargedPack after) when after.Amount > before.Amount:
                if (after.Type == RechargeType.Capacity)
                    Grant(after.Amount - before.Amount);
                dispatcher.Dispatch(new RechargeableEvent(after));
                break;
        }
    }

    void Restore()
    {
        var missing = Missing;
        if (missing == 0)
            return;
        var record = Record;
        if (record.Timestamp > TimeMachine.NowUnixSeconds())
            Restart();
        var (interval, elapsed) = (Interval, Elapsed);
        if (elapsed < interval)
            return;
        var grown = (int)Math.Min(elapsed / interval, missing);
        record.Timestamp += (long)interval * grown;
        Grant(grown);
    }

    void UpdateCapacity()
    {
        var before = Maximum;
        if (!Record.CleanupCapacity())
            return;
        var (after, current) = (Maximum, Current);
        if (Config.Cleanup)
            Grant(-Math.Max(0, current - after - Math.Max(0, current - before)));
        dispatcher.Dispatch(new RechargeableEvent(new(Item, RechargeType.Capacity, before - after)));
    }

    void UpdateInterval()
    {
        var before = Interval;
        if (Record.CleanupInterval())
            dispatcher.Dispatch(new RechargeableEvent(new(Item, RechargeType.Interval, before - Interval)));
    }

    void Restart() => Record.Timestamp = TimeMachine.NowUnixSeconds();

    void Grant(int amount) =>
        items.Apply(new(TransactionType.Game, new ConsumablePack(Item, amount), TransactionSource.RECHARGE));
}
