/*
 * Holds the run-up that the level mode scenes share: Play waits for home, hands out coins and
 * passes control to PlayMode, where a derived scene keeps its script.
 */
using Engine.Testing;
using Game.Items;

namespace Scenes;

/// <summary>Starts the game at home, at the level that unlocks a mode, with no other campaign.</summary>
public abstract class LevelModeTestScene(string campaign, int level) : CampaignTestScene
{
    protected override string Row => $$"""{"Type": "{{campaign}}"}""";
    protected override int Level => level;

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        QuietGallery.Lift(services);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // A step moves the clock by a thirtieth of a second, so Step(60) in a script covers two
        // seconds.
        host.Clock.Step = 1 / 30.0;
        host.Until(() => host.Get<IGameStateHolder>().CurrState == typeof(Game.Home.MetaState));
        host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Coins, 2000), "scene"));
        PlayMode(host, Settled(host, shoot, frames: 0));
    }

    protected abstract void PlayMode(HeadlessHost host, Action<string> shoot);
}
