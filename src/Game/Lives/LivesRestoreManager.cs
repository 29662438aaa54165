using Game.Bank;

namespace Game.Lives;

/// <summary>Offers to restore lives, and opens the shop if the player cannot pay.</summary>
public sealed class LivesRestoreManager(LivesManager lives, WindowManager windows, NoticeController notices)
{
    [Inject]
    readonly IBankManager _bank = null!;

    /// <param name="placement">The place that asks, as reported by the lives window.</param>
    /// <param name="source">The source with which the shop is opened.</param>
    public async Task TryRestoreLivesAsync(string placement, string source)
    {
        if (lives.HasUnlimitedLives())
        {
            var left = Time.Format(lives.GetInfiniteTime(), TimeFormat.d_h_m_s_short, " ");
            notices.Show(new TextNoticeModel(new("main.hud.alert.infinite.lives", left)));
            return;
        }
        if (lives.MissingLives == 0)
        {
            notices.Show(new TextNoticeModel("main.hud.alert.full.lives"));
            return;
        }
        while (!lives.HasUnlimitedLives() && lives.MissingLives > 0)
        {
            var window = await windows.Ask(new LivesRestoreWindowModel(placement, silent: false));
            if (window.Result != LivesRestoreResult.Failure || !await _bank.TryShowForShortfall(source))
                return;
        }
    }
}
