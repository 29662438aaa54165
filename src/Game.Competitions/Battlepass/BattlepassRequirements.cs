using Game.Economy.Offers;
using Newtonsoft.Json;

namespace Game.Competitions.Battlepass;

/// <summary>A requirement about one pass. A pass that does not run is inactive and was last shown at time 0.</summary>
abstract class RequirementBattlepass<T> : Requirement<T>
{
    [JsonProperty("Reference")]
    public BattlepassReference? Reference { get; init; }
}

/// <summary>Compares whether the pass runs and has not been completed.</summary>
[JsonPolymorph]
sealed class RequirementBattlepassActive : RequirementBattlepass<bool>;

/// <summary>Compares the seconds since the pass was last shown.</summary>
[JsonPolymorph]
sealed class RequirementBattlepassDisplayTimeout : RequirementBattlepass<long>;

[JsonPolymorph]
sealed class RequirementBattlepassCountdown : RequirementBattlepass<long>;

/// <summary>Compares whether the pass was shown within a period.</summary>
[JsonPolymorph]
sealed class RequirementBattlepassDisplayPeriod : RequirementBattlepass<bool>
{
    [JsonProperty("Period")]
    public Period Period { get; init; }
}

/// <summary>Compares whether the global pass has reached one of some levels since its screen last opened.</summary>
[JsonPolymorph]
sealed class RequirementBattlepassLevel : Requirement<bool>
{
    /// <summary>The offer for which the requirement is written. It has no effect.</summary>
    [JsonProperty("Reference")]
    public OfferReference? Reference { get; init; }

    /// <summary>Level numbers from 1, ascending.</summary>
    [JsonProperty("Period")]
    public IReadOnlyList<int> Levels { get; init; } = [];
}

/// <summary>Compares whether an offer was shown to a player without lives within a period.</summary>
[JsonPolymorph]
sealed class RequirementBattlepassNoLivesOfferDisplayPeriod : Requirement<bool>
{
    [JsonProperty("Reference")]
    public OfferReference? Reference { get; init; }

    [JsonProperty("Period")]
    public Period Period { get; init; }
}

sealed class BattlepassRequirementChecker(
    BattlepassManager passes,
    BattlepassGlobalManager global,
    IProfileManager profiles
) : RuleRequirementChecker
{
    protected override RequirementRule[] Rules =>
        [
            RequirementRule.Of<RequirementBattlepassActive>(r => Find(r.Reference)?.Record.CompleteTimestamp < 1),
            RequirementRule.Of<RequirementBattlepassDisplayTimeout>(r => SinceDisplay(r.Reference)),
            RequirementRule.Of<RequirementBattlepassCountdown, long>(
                r => Find(r.Reference)?.Countdown,
                r => r.Check(Find(r.Reference)?.Countdown ?? 0)
            ),
            RequirementRule.Of<RequirementBattlepassDisplayPeriod, bool>(
                r => IsRecent(r) ? SinceDisplay(r.Reference) : Now,
                r => r.Check(IsRecent(r))
            ) with
            {
                Target = r => ((RequirementBattlepassDisplayPeriod)r).Period.Value(),
            },
            RequirementRule.Of<RequirementBattlepassLevel, bool>(
                _ => global.Model?.GetCurrentProgress().Level ?? 0,
                r => r.Check(HasReached(r.Levels))
            ),
            RequirementRule.Of<RequirementBattlepassNoLivesOfferDisplayPeriod, bool>(
                r => SinceNoLives(r.Reference),
                r => r.Check(r.Period.Value() >= SinceNoLives(r.Reference))
            ),
        ];

    static long Now => TimeMachine.NowUnixSeconds();

    BattlepassModel? Find(BattlepassReference? reference) =>
        passes.Models.FirstOrDefault(pass => pass.Config.Reference == reference);

    long SinceDisplay(BattlepassReference? reference) => Now - (Find(reference)?.Record.DisplayTimestamp ?? 0);

    bool IsRecent(RequirementBattlepassDisplayPeriod r) =>
        Find(r.Reference) != null && SinceDisplay(r.Reference) < r.Period.Value();

    bool HasReached(IReadOnlyList<int> levels) =>
        global.Model is { Data.LevelAutoShow: >= 0 and var next } pass
        && levels.Any(level => level >= next && level <= pass.GetCurrentProgress().Level + 1);

    long SinceNoLives(OfferReference? offer) =>
        profiles.Get<OfferProfile>().Get(offer)?.Data is BattlepassOfferData data
            ? Now - data.NoLivesDisplayTimestamp
            : 0;
}
