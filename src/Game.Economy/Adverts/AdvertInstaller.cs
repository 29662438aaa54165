namespace Game.Economy.Adverts;

static class AdvertInstaller
{
    public static void Install(DependencyContainer project)
    {
        var configs = project.Get<Content>().LoadOptionalConfig<List<AdvertConfig>>(nameof(AdvertSettings));
        foreach (var config in configs ?? [new() { ID = AdvertRepository.DEFAULT_CONFIG_ID, Placements = [] }])
            project.Bind(new AdvertSettings(config));
        project.AddItems([AdvertItems.NoAdsItem, AdvertItems.TokenItem]);
        project.Bind<AdvertItems>();
        project.Bind<AdvertItemProvider>().Eager();
        project.Bind<AdvertExperienceSettings>();
        project.Bind<AdvertRepository>().Eager();
        project.Bind<AdvertJournalKeeper>();
        project.Bind<AdvertManager>().Eager();
        project.Bind(new StateServices(InstallScene));
        InstallProvider(project);
        InstallTrackers(project);
        InstallInterstitials(project);
        project.Bind<TicketAdsWidgetProvider>().Eager();
        if (Constants.Admin)
            project.Bind<AdvertCheats>();
    }

    static void InstallScene(DependencyContainer scene, Type state)
    {
        // Requirements cannot be checked before the profile has loaded.
        if (state == typeof(InitState))
            return;
        scene.Bind<AdvertController>();
        scene.Bind<BannerOfferSlot>().Eager();
    }

    static void InstallInterstitials(DependencyContainer project)
    {
        var chest = project.Get<Content>().LoadOptionalConfig<AdsRewardChestConfig>();
        project.Bind<InterstitialTimeouts>();
        project.Bind(new AdsRewardChestSettings(chest ?? new() { AdsCount = 0 }));
        project.Bind<AdsRewardChestExperienceSettings>();
        project.Bind<AdsRewardChestManager>();
    }

    static void InstallProvider(DependencyContainer project)
    {
        project.Bind<TipMediationSdk>().Eager();
        project.Bind<NoPreBidSdk>();
        project.Bind(new MediationSettings());
        project.Bind<AmazonAdvertProvider>();
        project.Bind<AdvertLoadChecker>().Eager();

        // Not bound as IConsentProvider: on a desktop, consent does not depend on the mediation service.
        project.Bind(typeof(AmazonLoader), typeof(AmazonLoader));
        project.Bind<SetupFactory<AmazonLoader>>().Eager();
    }

    static void InstallTrackers(DependencyContainer project)
    {
        project.Bind<AdvertTracker>();
        project.Bind<AdvertAdjustTracker>();
        project.Bind<AxonTracker>().Eager();
        project.Bind<AxonAdTracker>().Eager();
        project.Bind<AdRevenueSource>();
        project.Bind<DiagnosticAdvert>().Eager();
    }
}
