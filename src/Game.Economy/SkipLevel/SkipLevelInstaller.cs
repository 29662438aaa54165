using Game.Core;
using Game.Items;

namespace Game.Economy.SkipLevel;

static class SkipLevelInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind(project.Get<Content>().LoadConfig<SkipLevelConfig>());
        project.Bind<SkipLevelExperienceSettings>();
        project.Bind<SkipLevelItemProvider>();
        project.Bind<SkipLevelTutorialPolicy>();
        project.Bind<SkipLevelTracker>();
        project.Bind<SkipLevelManager>().Eager();
        project.Bind<SkipTicketOffers>().Eager();
        project.Bind<SkipLevelTokenWidgetVisibility>().Eager();
        project.Bind(new CoreServices(state => state.Bind<SkipLevelGameplayController>().Eager()));
    }
}

sealed class SkipLevelItemProvider : AbstractItemProvider
{
    public override IEnumerable<ItemReference> Items { get; } = [GameItems.SkipTicket];
    public override IEnumerable<ItemReference> Consumable => Items;
}
