using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.DailyLevels;

/// <summary>The day's three tasks as chests, above the description of the chosen one.</summary>
sealed class DailyLevelsTasks : Element
{
    public const float Height = 220;

    public static readonly ChestKind[] Chests = [ChestKind.Wood, ChestKind.Azure, ChestKind.Red];

    static readonly Sprite Chosen = EventArt.Slab(Toy.Cream),
        Other = EventArt.Basin(DailyArt.Look);

    readonly Label _description = new()
    {
        Style = new(38, true),
        MaxLines = 1,
        Place = Place.Bottom(60),
    };
    readonly List<(Slice Tile, WidgetRewardGiftView Gift)> _views = [];
    int _lastRewardedPlace;

    public DailyLevelsTasks()
    {
        foreach (var (index, chest) in Chests.Index())
        {
            var gift = new WidgetRewardGiftView(RewardChestView.SpriteOf(chest), 150)
            {
                Place = Place.Center(150, 132, 0, 6),
            };
            gift.Clicked += () => SetActiveTask(index);
            var tile = new Slice { gift };
            tile.Place = EventFrame.At(540 + (index - 1) * 250, 74, 220, 148);
            _views.Add((tile, gift));
            Add(tile);
        }
        Add(_description);
    }

    public void Initialize(DailyLevelsModel model)
    {
        _lastRewardedPlace = model.GetConfig(DailyLevelsModel.Board)!.Rewards.FirstOrDefault()?.Places.To ?? 1;
        UpdateViews(model);
        SetActiveTask(0);
    }

    public void UpdateViews(DailyLevelsModel model)
    {
        foreach (var (view, task) in _views.Zip(model.GetTasksRewards()))
            view.Gift.Initialize(task.Reward, task.Completed);
    }

    void SetActiveTask(int index)
    {
        _description.Set($"dailylevels.main.task{index + 1}", _lastRewardedPlace);
        foreach (var (i, view) in _views.Index())
            view.Tile.Sprite = i == index ? Chosen : Other;
    }
}
