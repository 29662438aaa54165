namespace Game.Bank;

/// <summary>Why the shop is opened.</summary>
public enum BankReason
{
    None = 0,
    User = 1,
    CoinsWidget = 2,
    NotEnoughResource = 3,
    Offer = 4,
}

[Flags]
public enum BankOption
{
    Undefined = 0,
    AutoClose = 1,
    ShowClose = 2,
    ScrollToCoins = 4,
}

/// <summary>Opens the shop. Inject it as optional.</summary>
public interface IBankManager
{
    bool IsAvailable { get; }

    /// <summary>Opens the default shop. Returns its screen, or <c>null</c> if it cannot be opened.</summary>
    WindowModel? Show(string source, BankReason reason, BankOption options);
}

public static class BankEvent
{
    public const string AVAILABILITY_CHANGED = "BankEvent.AVAILABILITY_CHANGED";
}

public static class BankExtensions
{
    /// <summary>Opens the shop for a price that the player cannot pay, and waits until it has closed.</summary>
    /// <returns>Whether the shop opened.</returns>
    public static async Task<bool> TryShowForShortfall(this IBankManager? bank, string source)
    {
        if (bank?.Show(source, BankReason.NotEnoughResource, BankOption.ShowClose) is not { } screen)
            return false;
        await screen.HideCompletion;
        return true;
    }
}
