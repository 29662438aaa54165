/*
 * Fills the home screen with as many campaigns and offers as the shipped calendar allows, for a
 * player at level 90. Install prepares the profile and rewrites the calendar rows; Play turns
 * tutorials off, triggers the offers, enters home again and again while closing windows, and then
 * takes two pictures.
 */
using Engine.Testing;
using Game.Economy.Offers;
using Game.Meta.Building;
using Game.Meta.Home;
using Game.Tutorials;

namespace Scenes;

public sealed class BusyHomeTestScene : TestScene
{
    const int Level = 90,
        Visits = 6;

    public override string About => "home at level 90 with every shipped campaign and offer running at once";

    public override void Install(DependencyContainer services)
    {
        HomeStart.Install(services, Level);
        services.Bind<Builder>().Eager();
        // Keeps the first campaign of each type, so a type listed three times in the shipped
        // calendar appears once.
        var rows = Json.Parse(File.ReadAllText(Content.Find().PathOf("configs/Calendar.json")))["Campaigns"]!
            .DistinctBy(row => (string?)row["Type"])
            .ToList();
        // A start of 0 replaces the shipped one; rows without a start are left as they are.
        foreach (var row in rows.Where(row => row["Start"] != null))
            row["Start"] = 0;
        var calendar = new TestCalendar(services.Get<Loop>().Clock.UtcNow.AddMinutes(-1));
        calendar.SetRows(rows.Select(row => row.ToString())).Install(services);
        services.Closing += _ => calendar.Dispose();
        services.Bind<QuietGallery>().Eager();
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<PlayButton>().Count == 1 && !host.Get<IGameStateManager>().IsSwitching, 1200);
        host.Get<TutorialSwitch>().IsEnabled = false;
        foreach (
            var controller in host.Get<OfferManager>().Controllers.Where(found => found is not ContextOfferController)
        )
            controller.Produce(nameof(ApplicationStartedTrigger));

        // Each visit lets a few more events introduce themselves.
        for (var visit = 0; visit < Visits; visit++)
        {
            EventTestScene.CloseWindows(host);
            host.Until(host.Get<IGameStateGateway>().EnterMeta());
        }
        EventTestScene.CloseWindows(host);
        shoot("");
        host.Click(host.Find<EventsSwitchButton>());
        host.Step(40);
        shoot("-events");
    }

    /// <summary>Sets up a player who has almost built the ninth stage.</summary>
    sealed class Builder(IProfileManager profiles)
    {
        [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
        void OnLoaded()
        {
            var building = profiles.Get<MetaBuildingProfile>();
            building.Cycles = building.MainIndex = 9;
            // Level - 1 gives 89, the number HomeStart writes into the progression, so both
            // profiles agree. The two handlers share a priority but write to different profiles,
            // so their order doesn't matter.
            building.CurrentLevel = building.StartLevelId = Level - 1;
            building.BuildingProgress = 230;
        }
    }
}
