using Game.Items;
using Game.Meta.LiveOps;
using Newtonsoft.Json;

namespace Game.Events.Cascades;

sealed class CascadesManager : FeatureManager<CascadesModel>
{
    public override int Priority => 20;

    protected override IEnumerable<Item> Items =>
        [
            GameItems.Create("3f8a61d2c7b94e05a1d6e92b70c4f358", "Cascades drop", CascadesArt.Drop(CascadesArt.Rain)),
            GameItems.Create("b6e04c9a15f2473d8c7e3a5d09f1b824", "Cascades dew", CascadesArt.Drop(Toy.Mint)),
        ];
}

[ActionPriority]
static class CascadesActionPriorities
{
    public const string CascadesStart = "CascadesStart";
    public const string CascadesDisplay = "CascadesDisplay";
}

/// <summary>A requirement about the running event of one configuration.</summary>
abstract class RequirementCascades<T> : Requirement<T>
{
    /// <summary>The configuration's reference, which defaults to its campaign's content ID.</summary>
    [JsonProperty("Reference")]
    public AssetReference? Reference { get; init; }
}

/// <summary>Compares whether the event has opened by itself within a period.</summary>
[JsonPolymorph]
sealed class RequirementCascadesDisplayPeriod : RequirementCascades<bool>
{
    [JsonProperty("Period")]
    public Period Period { get; init; }
}

/// <summary>Compares the seconds since the event last opened by itself.</summary>
[JsonPolymorph]
sealed class RequirementCascadesDisplayTimeout : RequirementCascades<long>;

/// <summary>Compares the event's seconds left, which are 0 if it does not run.</summary>
[JsonPolymorph]
sealed class RequirementCascadesCountdown : RequirementCascades<long>;

[JsonPolymorph]
sealed class RequirementCascadesAnyActive : RequirementAnyActive<CascadesModel>;

sealed class CascadesRequirementChecker(CascadesManager manager) : RuleRequirementChecker
{
    protected override RequirementRule[] Rules =>
        [
            new(
                typeof(RequirementCascadesDisplayPeriod),
                r => SinceDisplay(Displayed((RequirementCascadesDisplayPeriod)r)),
                r => ((RequirementCascadesDisplayPeriod)r).Period.Value(),
                r => r is RequirementCascadesDisplayPeriod period && period.Check(Displayed(period) != null)
            ),
            RequirementRule.Of<RequirementCascadesDisplayTimeout>(r => SinceDisplay(Find(r.Reference))),
            RequirementRule.Of<RequirementCascadesCountdown>(r => Find(r.Reference)?.Countdown ?? 0),
        ];

    static long SinceDisplay(CascadesModel? model) =>
        TimeMachine.NowUnixSeconds() - (model?.Record.DisplayTimestamp ?? 0);

    CascadesModel? Find(AssetReference? reference) =>
        manager.GetModel<CascadesModel>(model => model.Config.Reference == reference);

    CascadesModel? Displayed(RequirementCascadesDisplayPeriod requirement) =>
        Find(requirement.Reference) is { } model && SinceDisplay(model) < requirement.Period.Value() ? model : null;
}
