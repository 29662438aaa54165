using Game.Meta.DailyBonus;
using Game.Meta.DailyRewards;
using Game.Meta.RewardBox;

namespace Game.Testing;

/// <summary>Keeps the windows of the daily bonus and the daily reward from opening by themselves, and boxes out of levels.</summary>
public sealed class QuietGifts(IProfileManager profiles, DependencyContainer project)
{
    [Flags]
    public enum Kinds
    {
        None = 0,
        DailyBonus = 1,
        DailyReward = 2,
        RewardBox = 4,
    }

    Kinds Lifted => project.TryGet<Lifting>()?.Kinds ?? Kinds.None;

    /// <summary>Lets some of the gifts appear as they do for a player.</summary>
    public static void Lift(DependencyContainer project, Kinds kinds) => project.Bind(new Lifting(kinds));

    [EventHandler(DailyBonusEvent.UPDATED)]
    void OnBonusUpdated()
    {
        if (!Lifted.HasFlag(Kinds.DailyBonus))
            project.Get<DailyBonusManager>().Model?.UpdateVisualProgress();
    }

    [EventHandler(GameStateEvent.CHANGED, priority: int.MinValue)]
    void OnStateChanged()
    {
        if (
            !Lifted.HasFlag(Kinds.DailyReward)
            && project.Get<DailyRewardMediator>().DailyRewardManager is { IsActive: true }
        )
            profiles.Get<DailyRewardProfile>().LastAutoShow = TimeMachine.NowSeconds();
    }

    [EventHandler(ProfileEventSignal.LOADED)]
    void OnLoaded()
    {
        if (!Lifted.HasFlag(Kinds.RewardBox))
            profiles.Get<RewardBoxProfile>().Timestamp = uint.MaxValue;
    }

    sealed record Lifting(Kinds Kinds);
}
