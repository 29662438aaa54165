namespace Core.Experiences;

/// <summary>The first preset with the player's tag is taken; without one the player gets the default experience.</summary>
public sealed record ExperienceSelectionConfig(params IReadOnlyList<(AdvertTag Tag, ExperiencePreset Preset)> Presets)
{
    public ExperiencePreset? Get(AdvertTag tag) => Presets.FirstOrDefault(binding => binding.Tag == tag).Preset;

    public ExperiencePreset? Get(string presetID) =>
        Presets.FirstOrDefault(binding => binding.Preset.ID == presetID).Preset;
}
