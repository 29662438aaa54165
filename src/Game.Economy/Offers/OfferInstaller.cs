namespace Game.Economy.Offers;

static class OfferInstaller
{
    public static void Install(Container project)
    {
        project.Bind<OfferCatalog>();
        project.Bind<OfferAvailabilityExperienceSettings>();
        project.Bind<OfferManager>().Eager();
        project.Bind<OfferTracker>();
        project.Bind<OfferFactory>();
        project.Bind<OfferMediator>().Eager();
        project.Bind<SimpleOfferFactory>();
        OfferArt.Register(project.Get<AssetRegistry>());
    }
}
