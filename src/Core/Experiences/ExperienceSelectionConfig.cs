namespace Core.Experiences;

/// <summary>Gives a preset to the players that one kind of advertising campaign brought.</summary>
public sealed record PresetBinding(AdvertTag Tag, ExperiencePreset? Preset);

/// <summary>Maps advert tags to presets. The first match wins; without one the default applies.</summary>
public sealed record ExperienceSelectionConfig(params IReadOnlyList<PresetBinding> Presets)
{
    public IReadOnlyList<PresetBinding> Presets { get; } = Presets ?? [];

    /// <summary>The seconds to wait for the attribution before the player is told that there is no connection.</summary>
    public float AttributionTimeoutSeconds { get; init; } = 15;

    public ExperiencePreset? Get(AdvertTag tag) => Presets.FirstOrDefault(binding => binding.Tag == tag)?.Preset;

    public ExperiencePreset? Get(string presetID) =>
        Presets.FirstOrDefault(binding => binding.Preset?.ID == presetID)?.Preset;
}
