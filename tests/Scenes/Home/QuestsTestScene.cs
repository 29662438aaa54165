/*
 * Takes the daily and weekly quest windows from untouched to rewarded. Play first pictures both
 * windows fresh, then reports made-up results to the quest dispatcher and marks a weekly quest
 * complete, and opens the windows again to catch the flight, the gift and the finished lists.
 * Local helpers wait for a window to stop moving before a picture is taken.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Meta.Quests;
using Game.Quests;

namespace Scenes;

public sealed class QuestsTestScene() : EventTestScene("WeeklyQuest", 54, days: 365)
{
    public override string About => "the daily quests and the weekly quest; F1 finishes quests";

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        QuietQuests.Lift(services);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        CloseWindows(host);
        host.Click(host.Find<DailyQuestWidget>());
        WaitUntilStill<DailyQuestWindow, DailyQuestWindowModel>();
        ShootInfo(host, shoot, "-daily-info");
        CloseWhenStill<DailyQuestWindow, DailyQuestWindowModel>("-daily-fresh");
        host.Click(host.Find<WeeklyQuestWidget>());
        host.Click(host.Find<WeeklyQuestWidget>());
        CloseWhenStill<WeeklyQuestWindow, WeeklyQuestWindowModel>("-weekly-fresh");
        CloseWindows(host);

        var quests = host.Get<IQuestTaskDispatcher>();
        // Three rounds report three level plays, 450 blocks, 45 containers and three wins in
        // total, all without playing a level.
        for (var i = 0; i < 3; i++)
        {
            quests.DispatchResult(new DailyQuestLevelPlayTaskResult(DailyQuestLevelType.Saga));
            quests.DispatchResult(new DailyQuestEventCounterTaskResult("Core.BlocksRemove", 150));
            quests.DispatchResult(new DailyQuestEventCounterTaskResult("Core.ContainersRemove", 15));
            quests.DispatchLevelWin(DailyQuestLevelType.Saga, 0);
        }
        // Completes the first weekly quest directly in its record. The manager must have a model
        // by now, and the record at least one quest.
        host.Get<WeeklyQuestManager>().Model!.Record.Quests[0].Complete = true;
        host.Step(30);
        Shoot("-widgets");

        host.Click(host.Find<DailyQuestWidget>());
        host.Step(90);
        Shoot("-flight");
        host.Until(() => host.FindAll<RewardScreen>().Count > 0);
        host.Step(150);
        Shoot("-gift");
        CloseWhenStill<DailyQuestWindow, DailyQuestWindowModel>("-daily");

        host.Click(host.Find<WeeklyQuestWidget>());
        var weekly = WaitUntilStill<WeeklyQuestWindow, WeeklyQuestWindowModel>();
        // Clicks the third chest found, so the window must show three or more.
        host.Click(host.FindAll<QuestChestView>()[2]);
        host.Step(30);
        Shoot("-weekly");
        host.Canvas.Theme = Theme.Dark;
        weekly.Object.Find<SquareButton>()!.Press();
        host.Step(60);
        Shoot("-info");

        void Shoot(string name)
        {
            shoot(name);
            host.Step(2);
        }

        void CloseWhenStill<TWindow, TModel>(string name)
            where TWindow : QuestWindow<TModel>
            where TModel : QuestWindowModel
        {
            WaitUntilStill<TWindow, TModel>();
            Shoot(name);
            host.Press(Key.Escape);
            host.Step(40);
        }

        TWindow WaitUntilStill<TWindow, TModel>()
            where TWindow : QuestWindow<TModel>
            where TModel : QuestWindowModel
        {
            WaitFor<TWindow>(host);
            // A reward screen can cover the window while it settles, so each check dismisses one
            // with Escape. The wait ends only when the window manager reports the window as shown
            // and its own animation is over. The window is looked up afresh after the extra 60
            // steps.
            host.Until(
                () =>
                {
                    var isShown = host.Get<WindowManager>().IsShowCompleted(typeof(TWindow).Name);
                    if (host.FindAll<RewardScreen>().Count > 0)
                        host.Press(Key.Escape);
                    return isShown && !host.Find<TWindow>().IsInAnimation;
                },
                3000
            );
            host.Step(60);
            return host.Find<TWindow>();
        }
    }
}
