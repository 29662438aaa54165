/*
 * Runs the whole game with a sample advert calendar and photographs an interstitial, the card
 * after it and the advert chest. Viewer sets things going: it prepares the profiles when they load
 * and asks for the interstitial when the application has started. Play starts nothing itself; it
 * waits for each view, clicks through the card and ends when the banner offer appears.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Adverts;
using Game.Economy.Adverts;
using Game.Progression;

namespace Scenes;

public sealed class AdvertsTestScene : TestScene
{
    public override string About => "the banner, an interstitial with its announcement, and the advert chest";

    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        var calendar = SampleAdverts.CreateCalendar();
        services.Closing += _ => calendar.Dispose();
        calendar.Install(services);
        // Nothing asks for the viewer, so it must be created eagerly, or its event handlers would
        // not exist.
        services.Bind<Viewer>().Eager();
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var windows = host.Get<WindowManager>();
        host.Until(() => windows.IsShowCompleted(nameof(InterstitialScreen)), 1200);
        Shoot("");
        host.Until(() => host.FindAll<TipCard>().Count > 0);
        host.Canvas.Theme = Theme.Dark;
        Shoot("-card");
        host.Click("ads.card.continue");
        host.Until(() => host.FindAll<AdsChestRewardView>().Count > 0);
        Shoot("-chest");
        host.Until(() => host.FindAll<BannerOfferView>().Count > 0);

        void Shoot(string name)
        {
            host.Step(45);
            shoot(name);
            host.Step(2);
        }
    }

    /// <summary>Starts the game at home with adverts unlocked, and shows the interstitial that fills the chest.</summary>
    sealed class Viewer(IProfileManager profiles, IAdvertManager adverts, IActionQueue queue)
    {
        [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
        void OnLoaded()
        {
            var progression = profiles.Get<ProgressionProfile>();
            progression.LevelActiveID = progression.LevelGlobalID = 12;
            // Leaves the chest one advert short, so the single interstitial below fills it.
            profiles.Get<AdsRewardChestProfile>().Progress = 2;
        }

        /// <summary>
        /// The request is not awaited; Play notices its result by watching for the screen.
        /// </summary>
        [EventHandler(ApplicationEventSignal.STARTED)]
        void OnStarted() => adverts.TryShowInterstitial("inter_level_start", queue).Forget();
    }
}
