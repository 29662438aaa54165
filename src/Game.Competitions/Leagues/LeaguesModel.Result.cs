using Game.Competitions.Leaderboards;

namespace Game.Competitions.Leagues;

// The season's result: it is decided once, and then paid and shown in the action queue.
sealed partial class LeaguesModel
{
    const string CompleteEvent = "tournament_league_complete";

    [Inject]
    readonly RewardManager _rewards = null!;

    protected override string? ResultState => Visual.ResultState;

    protected override async Task Settle()
    {
        if (LeaderboardModel is not { IsJoined: true } leaderboard)
        {
            TrackLeague(CompleteEvent, "none");
            Conclude();
            return;
        }
        if (Data.Outcome == null)
        {
            if (!Device.IsNetworkReachable)
                return;
            await leaderboard.Refresh(DestroyToken);
            if (OpenWindow is { } window)
                await window.HideCompletion;
            if (Leaderboard == null || !IsInResultState)
                return;
            Decide();
        }
        if (Data.Outcome is { } outcome)
            await Enqueue(LeaguesActionPriorities.LeaguesResult, _ => Present(outcome));
    }

    /// <summary>Changes the league. Concludes the season if there is nothing to show, and otherwise saves the outcome.</summary>
    void Decide()
    {
        FlushLeaderboard();
        foreach (var board in (string[])[Board, Leaderboard.COUNTRY_TOP, Leaderboard.GLOBAL_TOP])
            FlushBoardScore(board);

        var place = Leaderboard!.GetPlayerPlace(Board);
        var (result, step) =
            place >= 1 && place <= Balance.Promotion ? ("promotion", 1)
            : place > Balance.Demotion ? ("demotion", -1)
            : ("maintain", 0);
        var league = CurrentLeague;
        var ensuing = Clamp(league + step);
        var isFirstTime = ensuing > league && ensuing > MaximumLeague;
        Profile.CurrentLeague = ensuing;

        if (PlayerActualScore == 0 || Record.CompleteTimestamp + Visual.ResultPeriod.Value() < Now)
        {
            TrackLeague(CompleteEvent, result);
            Conclude();
            return;
        }
        var promotionPayload = isFirstTime ? PayloadGenerator.Generate() : null;
        Data.Outcome = new(place, PlayerActualScore, league, ensuing, PayloadGenerator.Generate(), promotionPayload);
        TrackLeague(CompleteEvent, result, promotionPayload);
        if (place == 1)
            CountCompleted();
    }

    async Task Present(SeasonOutcome outcome)
    {
        if (IsConcluded)
            return;
        var placeReward = Store(
            GetReward(Board, outcome.Place)?.Reward,
            outcome.PlacePayload,
            "tournament_leagues_place",
            "rewardScreen.leaderboard.reward"
        );
        if (placeReward != null)
            Track("tournament_reward", 0, outcome.PlacePayload, null);
        var promotionReward = Store(
            Balance.Leagues.ElementAtOrDefault(outcome.League)?.Reward,
            outcome.PromotionPayload,
            "tournament_leagues_promo",
            "leagues.promotion.rewards"
        );
        Conclude();

        if (Leaderboard?.GetPlayerPlace(Leaderboard.COUNTRY_TOP) is >= 1 and <= 3)
            await Ask(new LeaguesLeadersScreenModel(this, Visual.LeaderScreen));
        await Pay(placeReward, new LeaguesResultScreenModel(outcome, placeReward?.Rewards ?? [], Visual.ResultScreen));
        if (outcome.PromotionPayload != null)
            await Pay(
                promotionReward,
                new LeaguesLeagueScreenModel(
                    outcome.League,
                    outcome.EnsuingLeague,
                    promotionReward?.Rewards ?? [],
                    Visual.LeagueScreen
                )
            );
    }

    RewardModel? Store(Reward? reward, string? payload, string source, string header)
    {
        if (reward is not { IsEmpty: false } || payload == null)
            return null;
        var model = new RewardModel(TransactionType.Game, payload, reward, source) { Header = header };
        _rewards.Store(model);
        return model;
    }

    async Task Pay(RewardModel? reward, RewardScreenModel screen) =>
        await (reward != null ? _rewards.Apply(reward, screen) : Windows.Show(screen)).HideCompletion;
}
