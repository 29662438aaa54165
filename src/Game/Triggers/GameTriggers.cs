using Game.Vip;

namespace Game.Triggers;

/// <summary>Fires once for each applied transaction.</summary>
public sealed class ItemTransactionTrigger : Trigger
{
    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction() => Fire();
}

/// <summary>Fires once for each balance that changes.</summary>
public sealed class ItemChangedTrigger : Trigger
{
    [EventHandler(ItemEvent.CHANGED)]
    void OnItemChanged() => Fire();
}

public sealed class ManifestChangedTrigger : Trigger
{
    [EventHandler("ManifestEventSignal.UPDATE")]
    void OnManifestUpdate() => Fire();
}

public sealed class OfferProduceTrigger : Trigger
{
    [EventHandler("OfferEvent.PRODUCE")]
    void OnOfferProduce() => Fire();
}

public sealed class OfferFulfillTrigger : Trigger
{
    [EventHandler("OfferEvent.FULFILL")]
    void OnOfferFulfill() => Fire();
}

public sealed class OfferDisposedTrigger : Trigger
{
    [EventHandler("OfferEvent.DISPOSE")]
    void OnOfferDispose() => Fire();
}

public sealed class VipStatusChangedTrigger : Trigger
{
    [EventHandler(VipStatusEvent.UPDATED)]
    void OnVipStatusUpdate() => Fire();
}
