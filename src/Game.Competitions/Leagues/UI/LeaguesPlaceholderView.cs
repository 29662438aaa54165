using Engine.Graphics;
using Game.Competitions.Leaderboards;
using Game.Core.UI;
using Game.Identity;

namespace Game.Competitions.Leagues;

sealed class LeaguePlaceholderInjection(LeaguesModel leagues, PlayerManager player)
    : UIModuleInjection(leagues.Visual.Placeholder ?? nameof(LeaguesPlaceholderView), WinRoots.Top, leagues.Campaign.ID)
{
    public LeaguesModel Leagues => leagues;

    /// <summary>The player at the place and score last shown.</summary>
    public LeaderboardUser LeaderboardUser =>
        new(player, leagues.GetPlayerVisualPlace(leagues.Board), leagues.PlayerVisualScore);
}

/// <summary>The player's row on the win screen. A cup flies to it, and it counts to the new place and score.</summary>
sealed class LeaguesPlaceholderView : UIModule<LeaguePlaceholderInjection>
{
    const float FlyDelay = 0.2f,
        UpdateDelay = 1,
        CountSeconds = 0.5f;

    static readonly AudioReference Count = new("sounds/count");

    [Inject]
    readonly IFlySystem _fly = null!;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly LeaderboardUserView _row = new();

    protected override Element Build() => _row;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _row.Initialize(Injection.LeaderboardUser);
        FlyElement(ct).Forget();
        return Task.CompletedTask;
    }

    async Task FlyElement(CancellationToken ct)
    {
        await _loop.Delay(FlyDelay, ct);
        if (AnchorManager.TryGetAnchor(WinRoots.RewardsAnchor, out var source))
        {
            var cup = new Picture(LeaderboardLook.Default.ScoreIcon)
            {
                Place = Place.Center(130, 130),
                Sorting = UISortingLayer.UIForeground,
                Alpha = 0,
            };
            Add(cup);
            try
            {
                await _loop.Delay(FlyDelay, ct);
                cup.Alpha = 1;
                var arc = new LerpFlyProcessor(
                    new()
                    {
                        Time = 0.55f,
                        Easing = Ease.InQuad,
                        ScaleCurveXY = new(new(0, 0.6f), new(0.35f, 1.2f), new(1, 0.6f)),
                    }
                );
                await _fly.Play(cup.Object, source, _row.ScoreIcon.Object, [arc], 0, ct);
            }
            finally
            {
                cup.Object.Destroy();
            }
        }
        ShowStanding();
    }

    void ShowStanding()
    {
        var leagues = Injection.Leagues;
        if (leagues.IsDisposed)
            return;
        if (leagues.PlayerActualScore != _row.Model.Score)
            _audio.PlaySound(Count);
        _row.Refresh(leagues.GetPlayerActualPlace(leagues.Board), leagues.PlayerActualScore, null, CountSeconds);
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    async Task OnTransaction()
    {
        if (DestroyCancellationToken is not { IsCancellationRequested: false } ct)
            return;
        _row.PlayActive(ct).Forget();
        await _loop.Delay(UpdateDelay, ct);
        ShowStanding();
    }
}
