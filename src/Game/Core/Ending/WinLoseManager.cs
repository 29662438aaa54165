using System.Diagnostics.CodeAnalysis;
using Game.Core.UI;
using Game.MechanicSpoiler;
using Game.Ports;
using Kernel.Configs;
using Kernel.Level;

namespace Game.Core;

/// <summary>Ends the levels of the progression.</summary>
public sealed class WinLoseManager(IProgressionManager progression, BalanceConfig balance) : BaseWinLoseManager
{
    /// <summary>The first level id at which a player's first loss no longer has a free revive.</summary>
    const int FreeReviveEnd = 36;

    [Inject]
    readonly IProfileManager _profiles = null!;

    [Inject]
    readonly ICoinStreakManager _coinStreak = null!;

    [Inject]
    readonly IMechanicsSpoilerManager _spoiler = null!;

    protected internal override string ContinueWithoutWinScreenSource => GameParams.SEAMLESS_TRANSITION_SOURCE;

    protected override int ScreenLevel => progression.GlobalLevelID;

    protected internal override bool ShouldContinueWithoutWinScreen() =>
        balance.ShouldContinueCoreWithoutWinScreen(progression.GlobalLevelID);

    protected internal override void GetLevelReward(out RewardModel rewardModel, out Reward displayedReward)
    {
        base.GetLevelReward(out rewardModel, out displayedReward);
        var multiplied = new Reward(_coinStreak.MultiplyRewards(displayedReward.Entries));
        rewardModel = new(TransactionType.Game, PayloadGenerator.Generate(), multiplied, RewardWinSource);
    }

    protected internal override async Task<bool> ShowWinScreen(RewardModel rewardModel, Reward displayedReward)
    {
        var screen = new WinScreenModel(
            ScreenLevel - 1, // The progression has moved on.
            LevelModel.Difficulty,
            LevelModel.ForceMeta,
            rewardModel,
            displayedReward
        ).SetupAdMultiplier(balance.WinSettings.RewardMultiplierForAd, balance.WinSettings.MultiplierUseLimit);
        await WindowManager.Ask(screen);
        var nextLevel = await screen.ResultSource.Task;
        await _spoiler.TryShowUnlockedMechanic();
        return nextLevel;
    }

    protected internal override bool TryUpdateForFreeRevives(LoseReasonType reason)
    {
        var profile = _profiles.Get<CoreLoseProfile>();
        var isFirstLoss = !profile.LoseForFreeRevive;
        profile.LoseForFreeRevive = true;
        return isFirstLoss && reason != LoseReasonType.NoRevive && progression.GlobalLevelID < FreeReviveEnd;
    }

    protected internal override bool HasReviveForAdd() =>
        balance.ReviveSettings.ReviveForAdLimit == -1 || LevelModel.Revives < balance.ReviveSettings.ReviveForAdLimit;

    protected internal override bool TryGetRevivePrice(
        int reviveCount,
        [NotNullWhen(true)] out ConsumablePack? price
    ) => balance.ReviveSettings.TryGetRevivePrice(reviveCount, out price);
}
