using Game.Meta.LiveOps;

namespace Game.Competitions.Tournaments;

/// <summary>Runs the tournaments of all kinds.</summary>
public sealed class TournamentManager : FeatureManager<TournamentModel>
{
    public override int Priority => 150;

    public override IEnumerable<CheatList> Cheats =>
        Models.Any(model => model.Leaderboard != null)
            ? base.Cheats.Select(list => new CheatList(
                Name,
                0,
                [.. list.Cheats, CheatItem.Button.Do("Remove from ALL leaderboards", RemoveFromAll)]
            ))
            : [];

    protected override IEnumerable<CheatItem> CheatsOf(FeatureController controller) =>
        base.CheatsOf(controller)
            .Append(
                CheatItem.Button.Do("Remove from leaderboard", () =>
                    (controller.Model as TournamentModel)?.CleanupLeaderboard(everything: false).Forget()
                )
            );

    void RemoveFromAll()
    {
        foreach (var model in Models)
            model.CleanupLeaderboard(everything: true).Forget();
    }
}
