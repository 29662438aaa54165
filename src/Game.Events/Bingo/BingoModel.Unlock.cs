using Game.Adverts;
using Game.Bank;

namespace Game.Events.Bingo;

// Opening a lock without its key.
sealed partial class BingoModel
{
    const string PLACEMENT_ID = "rewarded_bingo",
        UnlockSource = "bingo_unlock_quest";

    [Inject]
    readonly NoticeController _notices = null!;

    [Inject]
    readonly ItemConfig _itemConfig = null!;

    [Inject]
    readonly IAdvertManager _adverts = null!;

    [Inject]
    readonly IBankManager _bank = null!;

    public IAdvertPlacement? UnlockPlacement => _adverts.FindPlacement(PLACEMENT_ID);

    /// <summary>Plays an advert or takes the price, and returns whether that has opened the cell.</summary>
    public async Task<bool> TryUnlockCell(BingoCellModel cell)
    {
        var isEarned =
            CanUnlock(cell)
            && cell.UnlockType switch
            {
                UnlockType.Advert => await TryWatchAdverts(cell),
                UnlockType.Consumable => await TryPay(cell, cell.Config.UnlockPrice!),
                _ => false,
            };
        if (!isEarned || !Unlock(cell))
            return false;
        ResolveBoard();
        return true;
    }

    bool CanUnlock(BingoCellModel cell) => IsActive && !IsTimeUp && !IsDisposed && !cell.IsUnlocked;

    /// <summary>Plays one advert, and returns whether the cell has had enough of them.</summary>
    async Task<bool> TryWatchAdverts(BingoCellModel cell)
    {
        if (!await UnlockPlacement.TryWatch(_notices))
            return false;
        cell.IncrementAdsCounter();
        return cell.Record.AdsCounter >= cell.Config.RewardedAdUnlock && CanUnlock(cell);
    }

    async Task<bool> TryPay(BingoCellModel cell, ConsumablePack price)
    {
        if (!ItemManager.Has(price) && !await _bank.TryShowForShortfall(UnlockSource))
            return false;

        // The run can end, or the key arrive, while the shop is open.
        return CanUnlock(cell)
            && ItemManager.Apply(new(_itemConfig.GetType(price.Reference), price.With(-price.Amount), UnlockSource));
    }
}
