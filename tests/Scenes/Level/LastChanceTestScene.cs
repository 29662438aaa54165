using Engine.Testing;
using Game.Boosters.UI;
using Game.Core.UI;
using Game.Items;
using Kernel.Level;

namespace Scenes;

public sealed class LastChanceTestScene : TestScene
{
    public override string About =>
        "the countdown of a full conveyor and of a stuck level, and the pick of a tray to fill";

    public override void Install(DependencyContainer services)
    {
        HomeStart.Install(services, level: 20);
        Player.Quieten(services);
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.Get<IGameStateHolder>().CurrState == typeof(Game.Home.MetaState));
        host.Get<Game.FeatureUnlock.FeatureUnlockManager>().UnlockAll();
        foreach (var booster in (Item[])[GameItems.MoreBelt, GameItems.Wand])
            host.Get<ItemManager>().Apply(new(TransactionType.Void, new ConsumablePack(booster, 1), "scene"));
        Lock(LockedValue.LoseHard, "-full");
        Use(GameItems.MoreBelt, "-flight");

        host.Get<IUIThemeManager>().Toggle();
        Lock(LockedValue.LoseSoft, "-stuck");
        Use(GameItems.Wand, "-pick");

        void Lock(LockedValue locked, string name)
        {
            host.StartLevel();
            InjectionContext.Instance.Container!.Get<LevelModel>().ChangeLockedState(locked, withNotifier: true);
            host.Until(() => host.FindAll<LastChanceTooltipContent>().Count == 1);
            host.Step(60);
            shoot(name);
        }

        void Use(Item booster, string name)
        {
            host.Click(host.Find<CoreHelperButton>(button => button.HelperReference == booster));
            host.Step(25);
            shoot(name);
        }
    }
}
