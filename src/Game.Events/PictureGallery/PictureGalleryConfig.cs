using Game.Boosters;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;
using Kernel.Configs;
using Newtonsoft.Json;

namespace Game.Events.PictureGallery;

sealed class PictureGalleryConfig : DayFeatureConfig, IGalleryLevelSource
{
    [JsonProperty]
    public IReadOnlyList<PictureGalleryPageConfig> Pages { get; init; } = [];

    [JsonProperty]
    public IReadOnlyList<PictureGalleryLevelConfig> Levels { get; init; } = [];

    /// <summary>The indexes of all pictures, both ends included. The pages have ranges of their own.</summary>
    [JsonProperty]
    public RangeInt LevelsRange { get; init; } = new();

    [JsonProperty]
    public PictureGalleryVisual Visual { get; init; } = new();

    [JsonProperty]
    public PictureGalleryGameplayBalance GameplayBalance { get; init; } = new();
    public override Type ModelType => typeof(PictureGalleryModel);

    public override string? Validate() =>
        Pages.Select(page => page.Index).Order().SequenceEqual(Enumerable.Range(1, Pages.Count))
            ? null
            : "Pages: Index must run from 1 without a gap";
}

sealed class PictureGalleryPageConfig
{
    /// <summary>Names the page in analytics, and ends the key of its title.</summary>
    public string Id { get; init; } = "";
    public int Index { get; init; }

    /// <summary>The number of finished pictures, on all pages, that opens this one.</summary>
    public int LevelsToUnlock { get; init; }
    public Reward? CompleteReward { get; init; }

    /// <summary>The indexes of the page's pictures, both ends included.</summary>
    public RangeInt LevelsRange { get; init; } = new();
}

sealed class PictureGalleryLevelConfig : ModeLevelConfig, IPictureLevelInfo
{
    /// <summary>The picture's ID, from 1. It is shown as it is.</summary>
    [JsonProperty]
    public int Index { get; init; }

    [JsonProperty]
    public string Size { get; init; } = "";

    /// <summary>What opens the picture once its page is open; <c>null</c> if it is free.</summary>
    [JsonProperty, JsonConverter(typeof(JsonConverterPolymorphic<IPictureUnlockData>))]
    public IPictureUnlockData? UnlockData { get; init; }

    public BeadGrid Icon => field ??= BeadGrid.Load(this);
}

interface IPictureUnlockData;

[JsonPolymorph]
sealed class AdsPictureUnlockData : IPictureUnlockData;

[JsonPolymorph]
sealed class ConsumablePictureUnlockData : IPictureUnlockData
{
    public ConsumablePack Cost { get; init; } = new(new ItemReference(null), 0);
}

[JsonPolymorph]
sealed class RequirementPictureUnlockData : IPictureUnlockData
{
    [JsonConverter(typeof(JsonConverterPolymorphic<IRequirement>))]
    public IRequirement? Requirement { get; init; }

    public string GetValue() => (Requirement as IRequirementT)?.Value ?? "";
}

[JsonPolymorph]
sealed class PictureGalleryVisual : LevelModeVisual
{
    public PictureGalleryVisual()
    {
        WidgetRoot = HomeRoots.Left;
        Widget = nameof(PictureGalleryWidget);
        Main = nameof(PictureGalleryMainWindow);
        Info = nameof(PictureGalleryInfoWindow);
        ResultScreen = nameof(PictureGalleryResultScreen);
        LevelWidgetAsset = nameof(LevelPictureInfoView);
        WinScreen = nameof(PictureBoxWinScreen);
        LoseScreen = nameof(PictureBoxLoseScreen);
    }

    [Names(typeof(Component))]
    public string AnnouncementWindow { get; init; } = nameof(PictureBoxAnnouncementWindow);
}

[JsonPolymorph]
sealed class PictureGalleryGameplayBalance : LevelModeBalance
{
    public LevelReward? LevelCompleteReward { get; init; }
    public HelpersAvailabilityConfig HelpersAvailability { get; init; } = new();

    /// <summary>When the play button leads to a picture first. The first rule that passes decides.</summary>
    public IReadOnlyList<OverrideCoreRule> OverrideCoreRules { get; init; } = [];

    public bool TryGetOverrideLevel(RequirementChecker checker, out int levelId)
    {
        var rule = OverrideCoreRules.FirstOrDefault(rule =>
            rule.Requirement == null || checker.Check(rule.Requirement)
        );
        levelId = rule?.LevelId ?? 1;
        return rule != null;
    }

    public sealed class OverrideCoreRule
    {
        [JsonConverter(typeof(JsonConverterPolymorphic<IRequirement>))]
        public IRequirement? Requirement { get; init; }
        public int LevelId { get; init; }
    }
}
