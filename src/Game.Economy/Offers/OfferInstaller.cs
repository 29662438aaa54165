namespace Game.Economy.Offers;

static class OfferInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<OfferCatalog>();
        project.Bind<OfferAvailabilityExperienceSettings>();
        project.Bind<OfferManager>().Eager();
        project.Bind<OfferTracker>();
        project.Bind<OfferFactory>();
        project.Bind<LateRewardPayer>().Eager();
        project.Bind<OfferMediator>().Eager();
        project.Bind<SimpleOfferFactory>();
        project.BindAll<ITeaserOfferFactory>();
        project.Bind<LoseScreenTeaserProvider>();
        project.Bind<LastChanceOfferProvider>();
        project.Bind<BankOfferProcessor>().Eager();
        project.Bind<BankBaseOfferMediator>().Eager();
        OfferKindsArt.Install(project);
        MultiSlotArt.Install(project);
        OfferArt.Register(project.Get<AssetRegistry>());
    }
}
