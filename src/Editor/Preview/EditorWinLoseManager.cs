using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Game.Core;
using Game.Core.UI;
using Game.Settings;

namespace Editor.Preview;

/// <summary>Ends a play test, however it went, with its statistics. It costs no life and pays nothing.</summary>
sealed class EditorWinLoseManager(IGameStateManager states, SettingEditorPresenter editor) : BaseWinLoseManager
{
    public override Task Initialize()
    {
        Subscribe();
        return Task.CompletedTask;
    }

    protected override async Task<bool> LevelContinueComplete(LevelStatus status, LoseReasonType reason, string? source)
    {
        await WaitForLastAnimations();
        var time = TimeSpan
            .FromSeconds(GamePlayStopWatch.Elapsed)
            .ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
        var answer = await WindowManager.Ask(
            new CorePreviewStatsWindowModel(LevelModel.PreviewContext!, time, LevelModel.UserInteraction)
        );
        if (answer.ReloadLevel)
            new EditorGameParams(editor.Request.Data, editor.Request.Editor).Enter(states).Forget();
        else
            editor.Show();
        return false;
    }

    protected override bool HasReviveForAdd() => false;

    protected override bool TryGetRevivePrice(int reviveCount, [NotNullWhen(true)] out ConsumablePack? price)
    {
        price = null;
        return false;
    }

    protected override Task<bool> ShowWinScreen(RewardModel rewardModel, Reward displayedReward) =>
        Task.FromResult(false);

    protected override Task<LoseWindowResultData> ShowLoseWindow(
        LoseReasonType loseReason,
        ConsumablePack? revivePrice,
        bool reviveForAdd,
        int revivePower,
        bool hasFreeRevives,
        IReadOnlyList<IUIModuleInjection>? injections,
        bool customState
    ) => Task.FromResult(new LoseWindowResultData(LoseWindowResult.Exit));
}

/// <summary>Makes the settings button lead back to the editor, as it was left.</summary>
sealed class SettingEditorPresenter(IGameStateGateway gateway, CoreStateContext context) : ISettingsPresenter
{
    public EditorGameParams Request => (EditorGameParams)context.Params.GameParams!;

    public void Show() => gateway.EnterEditor(Request.Editor).Forget();
}
