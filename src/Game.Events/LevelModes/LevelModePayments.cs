using Game.Adverts;
using Game.Bank;

namespace Game.Events.LevelModes;

/// <summary>Takes coins or shows an advert in return for a level.</summary>
sealed class LevelModePayments(ItemManager items, ItemConfig itemConfig, NoticeController notices)
{
    [Inject]
    readonly IAdvertManager _adverts = null!;

    [Inject]
    readonly IBankManager _bank = null!;

    public IAdvertPlacement? FindPlacement(string id) => _adverts.FindPlacement(id);

    /// <summary>Spends a price once, after a visit to the shop if the player lacks it.</summary>
    public async Task<bool> TryPay(ConsumablePack price, string source)
    {
        var payment = new Transaction(itemConfig.GetType(price.Reference), price.Negate(), source);
        if (!items.Check(payment))
            await _bank.TryShowForShortfall(source);
        return items.Check(payment) && items.Apply(payment);
    }

    /// <summary>Plays an advert, or says that none is ready. Returns whether it was watched to its end.</summary>
    public Task<bool> TryWatch(IAdvertPlacement? placement) => placement.TryWatch(notices);
}
