using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Meta.Quests;

sealed class DailyQuestWindowModel(DailyQuestMetaManager manager, bool isAuto) : QuestWindowModel(manager, isAuto)
{
    public QuestProgressModel Bar => manager.Bar;
}

sealed class DailyQuestWindow() : QuestWindow<DailyQuestWindowModel>(EventLook.Quests)
{
    readonly QuestsProgressView _bar = new() { Place = Place.Top(QuestsProgressView.Height) };

    protected override IReadOnlyList<QuestsProgressView> Bars => [_bar];

    protected override UIContainer Build()
    {
        var frame = new EventFrame(
            EventLook.Quests,
            "dailyquest.title",
            QuestArt.Meadow,
            720,
            Toy.Cream,
            hasFoot: false
        )
        {
            _bar,
        };
        Target.Place = EventFrame.At(660, 470, 390, 390);
        Bear.Place = EventFrame.At(290, 560, 280, 300);
        frame.Stage.Add([new Picture(QuestArt.Easel) { Place = EventFrame.At(660, 580) }, Target, Bear]);
        return WithQuests(frame, QuestsProgressView.Height + 16);
    }

    protected override void OnInitialize() => _bar.Initialize(Model.Bar);

    protected override WindowModel CreateInfo() => new DailyQuestInfoWindowModel();
}

sealed class DailyQuestInfoWindowModel : WindowModel;

sealed class DailyQuestInfoWindow()
    : QuestInfoWindow<DailyQuestInfoWindowModel>(
        EventLook.Quests,
        "dailyquest.title",
        (QuestArt.Star, "dailyquest.info.points"),
        (RewardChestView.SpriteOf(ChestKind.Red, open: true), "dailyquest.info.gifts")
    );
