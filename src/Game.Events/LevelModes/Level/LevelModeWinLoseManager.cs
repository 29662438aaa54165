using System.Diagnostics.CodeAnalysis;
using Game.Core;
using Game.Core.UI;
using Kernel.Level;

namespace Game.Events.LevelModes;

/// <summary>Ends a level with its mode's screens and prices. Other features add nothing to a loss.</summary>
abstract class LevelModeWinLoseManager(ILevelModeContext mode) : BaseWinLoseManager
{
    protected override string LoseScreenTemplate => mode.LoseScreenTemplate;

    protected virtual void PrepareWinScreen(WinScreenModel screen) { }

    protected override async Task<bool> ShowWinScreen(RewardModel rewardModel, Reward displayedReward)
    {
        var screen = new WinScreenModel(
            ScreenLevel,
            LevelModel.Difficulty,
            LevelModel.ForceMeta,
            rewardModel,
            displayedReward,
            mode.WinScreenTemplate
        );
        PrepareWinScreen(screen);
        await WindowManager.Ask(screen);
        return await screen.ResultSource.Task;
    }

    protected override IReadOnlyList<IUIModuleInjection> GetLoseInjections() => [];

    protected override IReadOnlyList<IUIModuleInjection> GetLoseStateInjections() => [];

    protected override bool HasReviveForAdd() =>
        mode.ReviveForAdLimit == -1 || LevelModel.Revives < mode.ReviveForAdLimit;

    protected override bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price) =>
        mode.TryGetRevivePrice(reviveCount, out price);
}

enum RestartReason
{
    None = 0,
    Coins = 1,
    Ads = 2,
}

/// <summary>The lose window's answer after a restart was paid for.</summary>
sealed class PaidRestartResultData(RestartReason restartReason) : LoseWindowResultData(LoseWindowResult.Restart)
{
    public string Source => restartReason.ToString().ToLowerInvariant();
}

/// <summary>Lets a lost level be tried again only for coins or an advert.</summary>
abstract class DayModeWinLoseManager(IDayModeContext mode) : LevelModeWinLoseManager(mode)
{
    protected override void PrepareWinScreen(WinScreenModel screen) =>
        screen.SetupAdMultiplier(mode.RewardMultiplierForAd, mode.MultiplierUseLimit);

    protected override async Task<bool> ResolveRestart(LoseWindowResultData loseData)
    {
        LivesManager.ForfeitLives();
        await RetryOrLeave(await ShowLoseWindow(LoseReasonType.ForceRetry));
        return true;
    }

    protected override async Task<bool> OnResolveForceExit(LoseWindowResultData loseData)
    {
        if (loseData is PaidRestartResultData paid && !LivesManager.HasLives())
        {
            await RefillLivesLoop(paid.Source);
            return true;
        }
        await RetryOrLeave(loseData);
        return false;
    }

    Task RetryOrLeave(LoseWindowResultData answer) =>
        answer is PaidRestartResultData paid ? ResolveRetry(paid.Source) : ResolveExit(LevelStatus.Loss);
}
