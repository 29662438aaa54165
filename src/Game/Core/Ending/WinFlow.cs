using Game.Ports;
using Kernel.CoreFeatures;
using Kernel.Level;
using Kernel.View;

namespace Game.Core;

/// <summary>Runs a win, from its record to the next level.</summary>
sealed class WinFlow(
    LevelModel level,
    ViewManager views,
    RewardManager rewards,
    IProfileManager profiles,
    IRateUsManager rateUs,
    CoreFeaturesManager features,
    Loop loop
) : EndingFlow
{
    public const string ScreenSource = "win_screen";

    public async Task Run()
    {
        Track("win");
        var skipsScreen = Mode.ShouldContinueWithoutWinScreen(); // The progression is about to move on.
        views.ResetAlertMode();
        Lives.RecoverLives();
        Progression?.LevelWin();

        // Stored in the same frame as the win, so that a crash during the last animations loses neither.
        Mode.GetLevelReward(out var reward, out var displayedReward);
        rewards.Store(reward);
        await WaitForLastAnimations();
        rewards.Apply(reward);

        if (skipsScreen)
        {
            profiles.Save();
            await Mode.ContinueWithoutWinScreen(Mode.ContinueWithoutWinScreenSource);
            return;
        }
        await rateUs.TryShowWindow(TransactionSource.LEVEL_WIN);
        await Mode.TryShowInterstitial("inter_level_win");
        var nextLevel = await Mode.ShowWinScreen(reward, displayedReward);
        await features.TryShowWinScreens();
        Leave(nextLevel);
    }

    public void Leave(bool nextLevel)
    {
        if (!Result.IsLeaving)
            Gateway.Win(nextLevel, ScreenSource).Forget();
    }

    /// <summary>Waits until a cleared board has come to rest. A level that was won on request is left at once.</summary>
    public async Task WaitForLastAnimations()
    {
        if (level.Locked != LockedValue.Win)
            return;
        var ct = Result.NextChange;
        await loop.NextFrame(ct);
        await loop.Until(() => !views.Animations.AnimationsGraph.IsLockedAny, ct);
    }
}
