namespace Game.Competitions.Battlepass;

public enum BattlepassRewardItemStatus
{
    /// <summary>The requirement of the cell's line is not met.</summary>
    Locked = 0,
    NotReached = 1,
    Available = 2,
    Claimed = 3,
}

/// <summary>One reward on the ladder.</summary>
/// <param name="ID">The indices of its line, its level and its place in that level, as in "1_4_0".</param>
/// <param name="Level">The index of its level.</param>
/// <param name="Target">The points at which it is reached.</param>
public sealed record BattlepassRewardItemModel(
    string ID,
    BattlepassLineRewardConfig Line,
    int Level,
    int Target,
    BattlepassRewardItemConfig Item
)
{
    public bool IsPaid => Line.Requirement != null;
}

// The rewards on the ladder, and how they are claimed.
public partial class BattlepassModel
{
    /// <summary>The cells by line and level. There are none before the activation.</summary>
    List<BattlepassRewardItemModel[][]> _cells = [];

    public IEnumerable<BattlepassRewardItemModel> Rewards => _cells.SelectMany(line => line).SelectMany(level => level);

    public IReadOnlyList<BattlepassRewardItemModel> GetCells(int line, int level) => _cells[line][level];

    public BattlepassRewardItemStatus GetStatus(BattlepassRewardItemModel cell) =>
        !Passes(cell.Line.Requirement) ? BattlepassRewardItemStatus.Locked
        : GetScore() < cell.Target ? BattlepassRewardItemStatus.NotReached
        : Record.Claimed.Contains(cell.ID) ? BattlepassRewardItemStatus.Claimed
        : BattlepassRewardItemStatus.Available;

    /// <summary>Returns the cells that can be claimed, line by line. Each line's requirement is checked once.</summary>
    public IEnumerable<BattlepassRewardItemModel> GetAvailableCells()
    {
        var score = GetScore();
        return _cells
            .Where((_, line) => Passes(Table.Lines[line].Requirement))
            .SelectMany(line => line)
            .SelectMany(level => level)
            .Where(cell => cell.Target <= score && !Record.Claimed.Contains(cell.ID));
    }

    public int CalculateUnclaimedRewardsCount() => GetAvailableCells().Count();

    /// <summary>Counts the cells that can be claimed up to a level, and a full chest that is unlocked.</summary>
    public int CalculateUnclaimedRewardsCount(int targetLevel) =>
        GetAvailableCells().Count(cell => cell.Level <= targetLevel)
        + (IsChestFull(GetFullScore()) && IsChestUnlocked() ? 1 : 0);

    /// <summary>Pays a cell, if it is available, and returns whether it was.</summary>
    /// <param name="context">Where the items fly from.</param>
    public bool Claim(BattlepassRewardItemModel cell, TransactionContext? context = null)
    {
        if (IsConcluded || GetStatus(cell) != BattlepassRewardItemStatus.Available)
            return false;
        var type =
            cell.Item.Ads ? TransactionType.Advt
            : cell.IsPaid ? TransactionType.Paid
            : TransactionType.Free;
        var prize = new RewardModel(type, TrackReward(cell, "user"), cell.Item.Reward, Source, context);
        Record.AddClaimed(cell.ID);
        RewardManager.StoreAndApply(prize);
        return true;
    }

    /// <summary>Stores all available cells that need no advert as one pending reward, or returns <c>null</c>.</summary>
    RewardModel? GrantUnclaimedRewards()
    {
        var cells = GetAvailableCells().Where(cell => !cell.Item.Ads).ToList();
        if (cells.Count == 0)
            return null;
        var prize = new RewardModel(
            TransactionType.Game,
            cells.ConvertAll(cell => (TrackReward(cell, "auto"), cell.Item.Reward)),
            Source
        )
        {
            Header = Config.Visual.RewardScreenHeader,
            Notice = Config.Visual.RewardScreenDescription,
            Footer = Config.Visual.RewardScreenFooter,
        };
        RewardManager.Store(prize);
        cells.ForEach(cell => Record.AddClaimed(cell.ID));
        return prize;
    }

    /// <summary>Reports a cell while it still counts as unclaimed, and returns the payload for its transaction.</summary>
    string TrackReward(BattlepassRewardItemModel cell, string source)
    {
        var payload = PayloadGenerator.Generate();
        var type =
            cell.Item.Ads ? "advt"
            : cell.IsPaid ? "paid"
            : "free";
        Track(
            "battlepass_reward",
            ("reward_number", cell.Level + 1),
            ("reward_type", type),
            ("payload", payload),
            ("source", source)
        );
        return payload;
    }

    void CreateCells()
    {
        _cells = [.. Table.Lines.Select(CreateLine)];

        BattlepassRewardItemModel[][] CreateLine(BattlepassLineRewardConfig line, int l) =>
            [
                .. line.Levels.Select(
                    (level, k) =>
                        level
                            .Rewards.Select(
                                (item, r) =>
                                    new BattlepassRewardItemModel($"{l}_{k}_{r}", line, k, Table.Levels[k], item)
                            )
                            .ToArray()
                ),
            ];
    }
}
