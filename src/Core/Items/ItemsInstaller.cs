namespace Core.Items;

public static class ItemsInstaller
{
    /// <param name="items">The items of the base game.</param>
    public static void Install(DependencyContainer project, ItemConfig config, IEnumerable<Item> items)
    {
        project.AddItems(items);
        project.BindItemConfig(config);
        project.Bind(new ProfileBackup(ProfileBackupManager.ITEMS_BACKUP_NAME, typeof(ItemProfile), "Reference"));
        project.Bind<ItemProvider>();
        project.Bind<ItemManager>().Eager();
        project.Bind<ItemTracker>().Eager();
        project.Bind<RechargeablesExperienceSettings>();
        project.Bind<RechargeManager>().Eager();
        project.BindSetup<ItemSetupable>();
    }

    /// <summary>Registers item definitions as assets, so that references to them can be loaded.</summary>
    public static void AddItems(this DependencyContainer project, IEnumerable<Item> items)
    {
        var assets = project.Get<AssetRegistry>();
        foreach (var item in items)
            assets.Add(new(item.Reference.ToString(), item.Name, typeof(Item), () => item));
    }

    /// <summary>Binds a module's item configuration, so that new players get its initial items.</summary>
    public static void BindItemConfig(this DependencyContainer project, AbstractItemConfig config) =>
        project.Bind(config, config.GetType(), typeof(AbstractItemConfig));
}
