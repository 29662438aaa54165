using Game.Economy.Adverts;
using Game.Economy.Bank;
using Game.Economy.SkipLevel;

namespace Game.Economy;

/// <summary>Installs the shop, purchases, adverts and offers.</summary>
public static class GameEconomyInstaller
{
    public static void Install(DependencyContainer project)
    {
        PurchasingInstaller.Install(project);
        BankInstaller.Install(project);
        Offers.OfferInstaller.Install(project);
        AdvertInstaller.Install(project);
        Charges.ChargerInstaller.Install(project);
        SkipLevelInstaller.Install(project);
    }
}
