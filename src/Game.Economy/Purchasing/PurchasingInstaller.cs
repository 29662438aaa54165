using Game.Economy.WebStore;

namespace Game.Economy.Purchasing;

static class PurchasingInstaller
{
    public static void Install(DependencyContainer project)
    {
        InstallSettings(project);
        project.Bind<PurchaseAccessPolicy>().Eager();
        project.Bind<PriceFormatter>().Eager();
        project.Bind<PurchaseTracker>().Eager();
        project.Bind<PurchaseCoordinator>();
        project.Bind<PurchaseScreens>();
        project.Bind<PurchaseProxy>();
        project.Bind<DemoStore>();
        project.BindSetup<InventoryManager>();
        project.BindSetup<PurchaseManager>();

        project.Bind<WebStoreProvider>().Eager();
        project.Bind<WebStoreClient>();
        project.BindSetup<AghanimStoreController>();
        project.BindSetup<PaymentLinksManager>();
        if (Constants.Admin)
            project.Bind<PurchasingCheats>();
    }

    static void InstallSettings(DependencyContainer project)
    {
        var content = project.Get<Content>();
        // The game can be played without its shop. Paid orders wait until their products are known again.
        var catalog = content.LoadOptionalConfig<ProductConfig>() ?? new();
        project.Bind(ContentExtensions.ReadConfig(content.PathOfConfig<PurchasingSettings>(), text =>
            {
                var settings = new PurchasingSettings(catalog);
                Json.PopulateObject(text, settings);
                return settings;
            }));
        project.Bind(new PriceFormatterSettings(content.LoadConfig<PriceFormatterConfig>()));
        project.Bind(new AghanimStoreSettings(content.LoadConfig<AghanimStoreConfig>()));
    }
}
