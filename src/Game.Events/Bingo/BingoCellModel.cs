using Game.Quests;

namespace Game.Events.Bingo;

/// <summary>How the player can open a lock without its key.</summary>
enum UnlockType
{
    None = 0,
    Advert = 1,
    Consumable = 2,
}

enum BingoCellDisplayState
{
    Active = 0,
    Completed = 1,
    Locked = 2,
}

/// <summary>One cell of a running board.</summary>
sealed class BingoCellModel(IQuestModel quest, BingoCellRecord record, BingoCellConfig config)
{
    public event Action? AdsCounterChanged;
    public event Action? KeyActivationChanged;

    public IQuestModel Quest => quest;
    public BingoCellRecord Record => record;
    public BingoCellConfig Config => config;
    public int Index => record.Index;
    public bool IsUnlocked => record.Unlocked;
    public bool IsCompleted => record.EffectiveCompleted;
    public bool IsKeyActivated => record.KeyActivated;

    /// <summary>The cell whose key opens this one.</summary>
    public BingoCellModel? KeySource { get; set; }

    /// <summary>The cell that this one's key opens.</summary>
    public BingoCellModel? LockTarget { get; set; }

    public UnlockType UnlockType =>
        config switch
        {
            { IsLocked: true, RewardedAdUnlock: > 0 } => UnlockType.Advert,
            { IsLocked: true, UnlockPrice.Empty: false } => UnlockType.Consumable,
            _ => UnlockType.None,
        };

    /// <returns><c>false</c> if the cell has no key, or it was already marked.</returns>
    public bool TryMarkKeyActivated()
    {
        if (!config.HasKey || !record.TryMarkKeyActivated())
            return false;
        KeyActivationChanged?.Invoke();
        return true;
    }

    public void IncrementAdsCounter()
    {
        record.AdsCounter++;
        AdsCounterChanged?.Invoke();
    }
}

/// <summary>What a cell looks like to the player, who has not yet seen everything that has happened to it.</summary>
static class BingoCellPresentation
{
    extension(BingoCellModel cell)
    {
        public bool IsActuallyLocked => cell.Config.IsLocked && !cell.IsUnlocked;

        public bool IsLinkedKeyAwaitingVisualApply =>
            cell is { IsUnlocked: true, KeySource: { IsCompleted: true, IsKeyActivated: false } };

        public bool ShouldShowLock => cell.IsActuallyLocked || cell.IsLinkedKeyAwaitingVisualApply;
        public bool ShouldShowKey => cell.Config.HasKey && !cell.IsKeyActivated;

        /// <summary>The way to open the cell that is on offer now.</summary>
        public UnlockType ManualUnlock => cell.IsActuallyLocked ? cell.UnlockType : UnlockType.None;

        public BingoCellDisplayState DisplayState =>
            cell.ShouldShowLock ? BingoCellDisplayState.Locked
            : cell.Quest.GetLastProgress() >= cell.Quest.GetTarget() && cell.IsCompleted
                ? BingoCellDisplayState.Completed
            : BingoCellDisplayState.Active;
    }
}
