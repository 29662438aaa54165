namespace Core.Rewards;

/// <summary>What one flow grants: copies of its rewards, their source, and where their items fly from.</summary>
public sealed class RewardModel
{
    public RewardModel(
        TransactionType type,
        string payload,
        Reward reward,
        string source,
        TransactionContext? context = null
    )
        : this(type, [(payload, reward)], source, context) { }

    public RewardModel(
        TransactionType type,
        IEnumerable<(string Payload, Reward Reward)> rewards,
        string source,
        TransactionContext? context = null
    )
        : this(rewards.Select(pair => Stamp(pair.Reward, type, pair.Payload)), source, context) { }

    /// <param name="context">By default, items fly from the views that show them.</param>
    public RewardModel(IEnumerable<Reward> rewards, string source, TransactionContext? context = null)
    {
        Rewards = [.. rewards.Select(reward => reward.Clone())];
        Source = source;
        Context = context ?? new AnchorContext().AddPacks(Rewards.SelectMany(reward => reward.Packs));
    }

    public IReadOnlyList<Reward> Rewards { get; }

    /// <summary>The source of the transactions. Pending rewards of one source are restored in one window.</summary>
    public string Source { get; }

    public TransactionContext Context { get; }

    /// <summary>The first header of any reward. Setting a non-blank value writes it to all rewards.</summary>
    public string? Header
    {
        get => First(reward => reward.Header);
        set => SetAll(value, reward => reward.Header = value);
    }

    /// <summary>The first notice of any reward. Setting a non-blank value writes it to all rewards.</summary>
    public string? Notice
    {
        get => First(reward => reward.Notice);
        set => SetAll(value, reward => reward.Notice = value);
    }

    /// <summary>The first footer of any reward. Setting a non-blank value writes it to all rewards.</summary>
    public string? Footer
    {
        get => First(reward => reward.Footer);
        set => SetAll(value, reward => reward.Footer = value);
    }

    static Reward Stamp(Reward reward, TransactionType type, string payload)
    {
        var copy = reward.Clone();
        copy.Type = type;
        copy.Payload = payload;
        return copy;
    }

    string? First(Func<Reward, string?> text) =>
        Rewards.Select(text).FirstOrDefault(key => !string.IsNullOrWhiteSpace(key));

    void SetAll(string? key, Action<Reward> set)
    {
        if (string.IsNullOrWhiteSpace(key))
            return;
        foreach (var reward in Rewards)
            set(reward);
    }
}
