namespace Game.Boosters;

public enum ResultType
{
    /// <summary>The consumer does not handle the item.</summary>
    None = 0,
    Success = 1,
    Failure = 2,
}

public interface IItemConsumeResult
{
    ResultType Result { get; }

    /// <summary>The text key that explains a failure, or empty for the item's default one.</summary>
    string? Value { get; }
}

public sealed record HelperConsumeResult(ResultType Result, string? Value = null) : IItemConsumeResult
{
    public static HelperConsumeResult None => new(ResultType.None);
    public static HelperConsumeResult Success => new(ResultType.Success);
    public static HelperConsumeResult Failure => new(ResultType.Failure);
}

/// <summary>Puts an item to use and spends it if that succeeds.</summary>
public interface IItemConsumer
{
    IItemConsumeResult? TryApplyItem(ItemReference item);
}

public interface IItemConsumptionController
{
    void RegisterConsumer(IItemConsumer consumer);
}
