namespace Core.Items;

/// <summary>Reports granted and spent items to analytics.</summary>
public sealed class ItemTracker(ItemManager items, ItemConfig config)
{
    [Inject]
    readonly QMX _qmx = null!;

    /// <summary>Reports that an item was used without being spent.</summary>
    public void TrackFree(ItemReference item, string source) =>
        Send("free_item_spend", PayloadGenerator.Generate(), TransactionType.Free, item, source, ("amount", 1));

    [EventHandler(ProfileEventSignal.LOADED)]
    [EventHandler(ApplicationEventSignal.RESTART)]
    void OnProfileLoaded()
    {
        if (config.Hard.IsReferenceValid())
            _qmx.SetParameter("global_hard", items.Get<ConsumablePack>(config.Hard).Amount);
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransactionComplete(Transaction transaction)
    {
        if (transaction.Packs.Any(pack => pack.Reference == config.Hard))
            OnProfileLoaded();
        if (transaction.Type == TransactionType.Void)
            return;
        foreach (var pack in transaction.Packs)
            if (!pack.Empty && items.Track(pack))
                Track(transaction, pack);
    }

    void Track(Transaction transaction, IPack pack)
    {
        switch (pack)
        {
            case ConsumablePack count:
                Send($"consumable_item_{Direction(count)}", ("amount", Math.Abs(count.Amount)));
                break;
            case TransientPack count:
                Send($"transient_item_{Direction(count)}", ("amount", Math.Abs(count.Amount)));
                break;
            case UnlimitedPack time:
                Send("unlimited", ("period", time.Period));
                break;
            case PermanentPack owned:
                Send("permanent", ("status", owned.Status));
                break;
            case RechargedPack boost:
                Send("recharged", ("parameter", boost.Type), ("amount", boost.Amount), ("period", boost.Period));
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(pack), pack, "Unsupported pack type");
        }

        void Send(string name, params ReadOnlySpan<(string, object)> own) =>
            this.Send(name, transaction.Payload, transaction.Type, pack.Reference, transaction.Source, own);
    }

    static string Direction(CountPack pack) => pack.Amount > 0 ? "hoard" : "spend";

    void Send(
        string name,
        string payload,
        TransactionType type,
        ItemReference item,
        string source,
        params ReadOnlySpan<(string, object)> own
    )
    {
        var properties = new Properties
        {
            { "payload", payload },
            { "type", type },
            { "item", item },
            { "item_name", items.Transcribe(item) },
        };
        foreach (var (key, value) in own)
            properties.Add(key, value);
        properties.Add("source", source);
        _qmx.LogEvent(name, properties);
    }
}
