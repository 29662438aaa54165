using System.Diagnostics.CodeAnalysis;
using Game.Core;
using Game.Core.UI;
using Game.Events.LevelModes;
using Kernel.Boosters;
using Kernel.Configs;
using Kernel.Level;

namespace Game.Events.PictureGallery;

/// <summary>Ends a picture level. No life is at stake, so every restart is free.</summary>
sealed class PictureBoxWinLoseManager(
    PictureBoxStateParams request,
    BalanceConfig balance,
    IGameplayEntryCoordinator coordinator
) : LevelModeWinLoseManager(request.Mode)
{
    public const string WinSource = "picture_box_win";

    [Inject]
    readonly IGameplayGateway _gateway = null!;

    protected override string RewardWinSource => WinSource;
    protected override string ContinueWithoutWinScreenSource => GameParams.SEAMLESS_TRANSITION_SOURCE;

    bool CanLengthenConveyor => balance.Helpers.Any(booster => booster.HelperParams is ConveyorSlotHelperParams);

    public override Task Initialize()
    {
        Subscribe();
        return Task.CompletedTask;
    }

    public override Task Retry(string source) => CompleteRetry(source);

    protected override bool ShouldContinueWithoutWinScreen() =>
        balance.ShouldContinuePictureBoxWithoutWinScreen(LevelModel.LevelID);

    /// <summary>Only a request that waits can follow seamlessly. Without one, the way leads to the gallery.</summary>
    protected override Task ContinueWithoutWinScreen(string source) =>
        coordinator.PendingReturnRequest == null
            ? _gateway.Win(nextLevel: false, source)
            : base.ContinueWithoutWinScreen(source);

    protected override bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price) =>
        base.TryGetRevivePrice(reviveCount, out price)
        && (CanLengthenConveyor || !PictureBoxReviveController.IsJam(LevelModel.Locked));

    protected override async Task<bool> ResolveRestart(LoseWindowResultData loseData)
    {
        await ResolveRetry(GetRestartSource(loseData));
        return true;
    }

    protected override async Task<bool> OnResolveForceExit(LoseWindowResultData loseData)
    {
        await (
            loseData.Result == LoseWindowResult.Restart ? ResolveRetry(TryAgainSource) : ResolveExit(LevelStatus.Loss)
        );
        return false;
    }
}

/// <summary>Revives a jam with a longer conveyor.</summary>
sealed class PictureBoxReviveController : BaseReviveController
{
    public static bool IsJam(LockedValue lockState) => lockState is LockedValue.LoseHard or LockedValue.LoseSoft;

    protected override bool TryHandleCustomRevive(LockedValue lockState)
    {
        if (!IsJam(lockState))
            return false;
        LevelModel.ChangeLockedState(LockedValue.None, withNotifier: false);
        ReviveByConveyorSlot();
        return true;
    }
}
