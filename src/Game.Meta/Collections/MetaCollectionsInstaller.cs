using Game.Items;
using Game.Meta.Building;

namespace Game.Meta.Collections;

static class MetaCollectionsInstaller
{
    public static void Install(DependencyContainer project)
    {
        var content = project.Get<Content>();
        // The pictures are painted on several threads, which must not ask the container.
        var stages = project.Get<StageFiles>();
        project.AddItems(CollectionItems.All.Select(entry => CreateItem(entry.Guid, entry.Stage.ToString())));
        project.Bind(content.LoadConfig<CollectionsConfig>());
        project.Bind(new MetaCollectionsSettings(content.LoadConfig<MetaCollectionsConfig>()));
        project.Bind(
            new ProfileBackup(ProfileBackupManager.META_COLLECTIONS_BACKUP_NAME, typeof(MetaCollectionsProfile))
        );
        project.Bind<CollectionsProvider>();
        project.Bind<MetaCollectionsManager>().Eager();
        project.Bind(new HomeTab(HomeTabOrder.Collections, CreateTab));
        if (Constants.Admin)
            project.Bind<MetaCollectionsCheatProvider>();

        Item CreateItem(string guid, string name) =>
            GameItems.Create(guid, name, BuildingArt.Souvenir(name, () => stages.Load(name)));
    }

    static MetaCollectionsSwitchButton CreateTab(Element pages)
    {
        var source = new Element { Place = Place.Center(1, 1), Sorting = UISortingLayer.UIForeground };
        source.Object.Add(new Anchor(MetaCollectionsQueueAction.SourceAnchor));
        pages.Add(source);
        return new();
    }
}

sealed class MetaCollectionsCheatProvider(IProfileManager profiles) : ICheatProvider
{
    public int Priority => 10;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Meta Collections",
                0,
                [.. profiles.Get<MetaCollectionsProfile>().CollectionsRecords.SelectMany(CheatsOf)]
            ),
        ];

    static CheatItem[] CheatsOf(MetaCollectionsRecord record) =>
        [
            new CheatItem.Checkbox($"{record.CollectionId} FreeGet", record.FreeRewardClaimed, value =>
                record.FreeRewardClaimed = value
            ),
            CheatItem.Button.Do($"{record.CollectionId} DropCooldown", () => record.ActivateTimestamp = 0),
        ];
}
