using Game.Progression;
using Game.Services.Campaigns;
using Game.Services.Kestrane;
using Kernel.Configs;
using Newtonsoft.Json;

namespace Game.Services.LevelsPacks;

/// <summary>Replaces a range of levels for as long as its campaign runs.</summary>
sealed class ExtendedLevelsPackModel(
    Campaign campaign,
    ExtendedLevelsPackConfig config,
    ExtendedLevelsPackRecord record,
    ExtendedLevelsPackProvider provider
) : ECModel<ExtendedLevelsPackConfig, ExtendedLevelsPackRecord>(campaign, config, record)
{
    protected override Task<bool> OnInitialize()
    {
        // A missing file would leave the player stuck at that level.
        var parts = Config.LevelsConfig.LevelsPacks.Append(Config.LevelsConfig);
        if (parts.SelectMany(part => part.Levels).FirstOrDefault(IsMissing) is { } level)
            throw new InvalidDataException($"The level {level.LevelDataReference} of {ID} does not exist");
        provider.Register(Config.LevelsConfig);
        return Task.FromResult(true);
    }

    protected override void OnDispose() => provider.Unregister(Config.LevelsConfig);

    static bool IsMissing(ILevelInfo level) => !level.LevelDataReference.IsReferenceExist();
}

[ECSupertype("ExtendedLevelsPack")]
sealed class ExtendedLevelsPackConfig : ECConfig
{
    [JsonProperty("LevelsConfig", Required = Required.Always)]
    public ExtendedProgressionLevelsPackConfig LevelsConfig { get; init; } = null!;

    public override Type ProfileType => typeof(ExtendedLevelsPackProfile);
    public override Type RecordType => typeof(ExtendedLevelsPackRecord);
    public override Type ModelType => typeof(ExtendedLevelsPackModel);
}

[JsonPolymorph]
sealed class ExtendedLevelsPackRecord(string id) : ECRecord(id);

[JsonPolymorph]
sealed class ExtendedLevelsPackProfile : ECProfile<ExtendedLevelsPackRecord>;
