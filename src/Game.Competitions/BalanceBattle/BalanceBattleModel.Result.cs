using Game.Competitions.Leaderboards;

namespace Game.Competitions.BalanceBattle;

// The result: it is decided on a fresh leaderboard, and paid, counted and concluded in one frame.
sealed partial class BalanceBattleModel
{
    [Inject]
    readonly RewardManager _rewards = null!;

    protected override string ResultState => config.Visual.ResultState;

    protected override async Task Settle()
    {
        if (!Device.IsNetworkReachable || !await LeaderboardModel!.Refresh(DestroyToken) || !IsInResultState)
            return;
        await EnqueueResult(_ => Present());
    }

    protected override void OnConclude() => Track("balance_battle_complete", ("result", IsWinning ? "win" : "lose"));

    async Task Present()
    {
        if (IsConcluded)
            return;
        var reward = IsWinning ? CreateReward() : null;
        if (reward != null)
        {
            _rewards.Store(reward);
            CountCompleted();
        }
        Conclude();

        var final = Windows.Show(
            new BalanceBattleFinalWindowModel(this, win: reward != null, config.Visual.FinalWindow)
        );
        await final.HideInitiation;
        Hide();
        await final.HideCompletion;
        if (reward != null)
            await _rewards.Apply(reward, CreateResultScreen(reward)).HideCompletion;
    }

    RewardModel CreateReward() =>
        new(TransactionType.Game, PayloadGenerator.Generate(), config.Balance.Reward, "balance_battle_result")
        {
            Header = config.Visual.RewardScreenHeader,
            Notice = config.Visual.RewardScreenDescription,
            Footer = config.Visual.RewardScreenFooter,
        };

    BalanceBattleResultScreenModel CreateResultScreen(RewardModel reward)
    {
        var teammates =
            from entry in LeaderboardUser.Of(this, BOARD_PLAYER)
            where !entry.User.IsPlayer
            select new ResultPlayerItem(entry.User.Nickname, entry.User.Avatar, entry.User.Frame);
        return new([.. teammates], reward.Rewards, config.Visual.ResultScreen)
        {
            Header = reward.Header ?? RewardScreenModel.DefaultHeader,
            Notice = reward.Notice ?? "",
            Footer = reward.Footer ?? RewardScreenModel.DefaultFooter,
        };
    }
}
