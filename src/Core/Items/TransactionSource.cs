namespace Core.Items;

/// <summary>Transaction sources shared by several features.</summary>
public static class TransactionSource
{
    public const string ADMIN = "admin";
    public const string INITIAL = "initial";
    public const string RECHARGE = "recharge";
    public const string BANK = "bank";
    public const string CHARGE = "charge";
    public const string OFFER = "offer";
    public const string LEVEL_WIN = "level_win";
    public const string UPDATE_CLIENT = "update_client";
    public const string LEVEL_USE = "level_use";
    public const string TRICK_PURCHASE = "trick_purchase";
    public const string AGHANIM_FALLBACK = "aghanim_fallback";
}
