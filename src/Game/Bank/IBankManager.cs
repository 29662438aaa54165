namespace Game.Bank;

/// <summary>Opens the shop and sells its entries.</summary>
public interface IBankManager
{
    /// <summary>Whether the player is allowed to buy.</summary>
    bool IsAvailable { get; }

    /// <summary>Whether the default shop is active and its requirements are met. Opening it earlier is an error.</summary>
    bool IsUnlocked { get; }

    /// <summary>Opens the default shop.</summary>
    /// <param name="options">By default, the shop's configured options.</param>
    /// <returns>The shop's window or an offer shown in its place, or <c>null</c> if nothing opens.</returns>
    IUILifecycle? Show(string source, BankReason reason, BankOption? options = null);

    /// <summary>Opens the shop with this ID.</summary>
    IUILifecycle? Show(string bankID, string source, BankReason reason, BankOption? options = null);

    /// <summary>Opens the shop that is configured for an item.</summary>
    IUILifecycle? Show(ItemReference reference, string source, BankReason reason, BankOption? options = null);

    void Hide();

    /// <summary>Buys an entry and completes once its reward has been shown.</summary>
    Task<BankResult> Purchase(IBankModel bank, IBankItemModel item);

    void Register(IBankProcessor processor);
    void Unregister(IBankProcessor processor);
}

/// <summary>Creates the shop's entries of one kind and carries out their purchases.</summary>
public interface IBankProcessor
{
    /// <param name="items">The configured items of the player's segment.</param>
    IReadOnlyList<IBankItemModel> Generate(IReadOnlyList<IBankItem> items);

    bool CanProcess(IBankItemModel model);
    Task<BankPurchase> Process(IBankItemModel model, string segment, string source);
}

/// <summary>Shows an offer in place of the shop.</summary>
public interface IBankOfferMediator
{
    bool TryProduceOffer(string context, BankParams bankParams, out IUILifecycle? uiLifecycle);
}

public static class BankExtensions
{
    public static bool HasOption(this BankOption value, BankOption option) => (value & option) != 0;

    /// <summary>Opens the shop for a price that the player cannot pay, and waits until it has closed.</summary>
    /// <returns>Whether the shop opened.</returns>
    public static async Task<bool> TryShowForShortfall(this IBankManager bank, string source)
    {
        if (!bank.IsUnlocked)
            return false;
        if (bank.Show(source, BankReason.NotEnoughResource, BankOption.ShowClose) is not { } screen)
            return false;
        await screen.HideCompletion;
        return true;
    }
}
