using System.Numerics;
using Engine.Graphics;

namespace Game.Competitions.Leaderboards;

/// <summary>The prize in a result window. It pops up once the window is open, and its items fly home from it.</summary>
sealed class ResultPrizeView : Column
{
    const float RevealSeconds = 0.4f;

    readonly RewardListView _cells = new() { Grow = 1 };

    public ResultPrizeView(TextKey caption)
    {
        Gap = 12;
        Align = Align.Stretch;
        Add([new Label(caption), new Inlay { _cells }]);
    }

    /// <summary>Takes the model's rewards. Without any, the view is hidden.</summary>
    public Task Take(RewardScreenModel model, CancellationToken ct)
    {
        List<RewardEntry> entries = [];
        while (model.HasNextReward())
            entries.AddRange(model.TakeNextReward());
        Object.IsActiveSelf = entries.Count > 0;
        _cells.Object.Scale = Vector3.Zero;
        return _cells.Spawn(entries, ct);
    }

    public async Task Reveal(CancellationToken ct)
    {
        var cells = _cells.ActiveInstances<RewardEntryView>().ToList();
        await Task.WhenAll(cells.Select(cell => cell.ShowInitiation()));
        await Object.Scene!.Loop.Play(
            RevealSeconds,
            t => _cells.Object.Scale = new(new Vector2(t), 1),
            Ease.OutBack,
            ct
        );
        await Task.WhenAll(cells.Select(cell => cell.ShowCompletion()));
    }
}
