using Game.Economy.Offers;
using Game.Items;
using Game.Meta.LiveOps;
using Game.Tutorials;

namespace Game.Events.Flasks;

sealed class FlasksEvent(string type, FlasksModel flasks) : Event(type)
{
    public const string INSTANCED = "FlasksEvent.INSTANCED";

    /// <summary>The start has been requested. The status changes when its turn in the queue comes.</summary>
    public const string ACTIVATED = "FlasksEvent.ACTIVATED";
    public const string COMPLETED = "FlasksEvent.COMPLETED";
    public const string CONCLUDED = "FlasksEvent.CONCLUDED";
    public const string DESTROYED = "FlasksEvent.DESTROYED";

    public FlasksModel Flasks => flasks;
}

sealed class FlasksActionEvent(string type) : Event(type)
{
    public const string MAIN_SHOW = "FlasksActionEvent.MAIN_SHOW";
    public const string ENTRY_PLACED = "FlasksActionEvent.ENTRY_PLACED";

    /// <summary>The wrong flasks of a checked shelf have returned to the pool.</summary>
    public const string INCORRECT_COMPLETION = "FlasksActionEvent.INCORRECT_COMPLETION";

    /// <summary>The admin panel has changed something that the main window shows.</summary>
    public const string FORCE_REFRESH = "FlasksActionEvent.FORCE_REFRESH";
}

sealed class FlasksMainWindowShowTrigger : Trigger
{
    [EventHandler(FlasksActionEvent.MAIN_SHOW)]
    void OnMainShow() => Fire();
}

sealed class FlasksIncorrectStageCompletionTrigger : Trigger
{
    [EventHandler(FlasksActionEvent.INCORRECT_COMPLETION)]
    void OnIncorrectCompletion() => Fire();
}

[ActionPriority]
static class FlasksActionPriorities
{
    public const string FlasksStart = "FlasksStart";
}

[OfferContext]
static class FlasksOfferContext
{
    public const string FlasksNotEnoughResource = "FlasksNotEnoughResource";
}

sealed class FlasksManager(IProfileManager profiles, EventDispatcher dispatcher) : FeatureManager<FlasksModel>
{
    public const string TutorialMarker = "FlasksStartTutorial";

    public static readonly Item Currency = GameItems.Create(
        "3d7a91c4e05b4f28b6c1a8e2f4907d53",
        "Flasks",
        FlasksArt.Token
    );

    /// <summary>Whether flasks and segments show their IDs, which gives the solution away.</summary>
    public bool CheatsViewEnabled { get; private set; }

    public bool IsTutorialCompleted => profiles.Get<TutorialProfile>().HasMarker(TutorialMarker);

    protected override IEnumerable<Item> Items => [Currency];

    protected override IEnumerable<CheatItem> CheatsOf(FeatureController controller) =>
        [.. base.CheatsOf(controller), new CheatItem.Checkbox("Show Cheat Views", CheatsViewEnabled, ShowCheatViews)];

    bool ShowCheatViews(bool isOn)
    {
        CheatsViewEnabled = isOn;
        dispatcher.Dispatch(new FlasksActionEvent(FlasksActionEvent.FORCE_REFRESH));
        return isOn;
    }

    [Inject]
    void AddOfferHero(AssetRegistry assets) => assets.AddHero("offer.flasks", FlasksArt.Crate);
}

[JsonPolymorph]
sealed class RequirementFlasksAnyActive : RequirementAnyActive<FlasksModel>;
