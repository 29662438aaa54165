namespace Core.Experiences;

/// <summary>Selects the player's experience at the first start and restores it at later ones.</summary>
[Setup(Grant = [SetupID.Experience], Dependency = [SetupID.Profile, SetupID.GDPR])]
public sealed class ExperienceSelector(
    IProfileManager profileManager,
    ExperienceResolver resolver,
    ExperienceSelectionConfig selectionConfig,
    IAttribution attribution
) : ISetupable
{
    public async Task<bool> Setup()
    {
        var profile = profileManager.Get<ExperienceProfile>();
        if (string.IsNullOrWhiteSpace(profile.PresetID))
            profile.PresetID = await Choose();
        var preset = profile.PresetID == ExperienceResolver.DEFAULT_ID ? null : selectionConfig.Get(profile.PresetID);
        // The stored ID is kept, because a later version of the game may have the preset again.
        if (preset == null && profile.PresetID != ExperienceResolver.DEFAULT_ID)
            Log.Error($"[Experience] Experience preset '{profile.PresetID}' is not configured.");
        resolver.Initialize(preset?.ID ?? ExperienceResolver.DEFAULT_ID, preset);
        return true;
    }

    async Task<string> Choose()
    {
        var tag = await attribution.GetAdvertTag();
        var preset = selectionConfig.Get(tag);
        if (preset != null && string.IsNullOrWhiteSpace(preset.ID))
            throw new InvalidOperationException($"Experience preset for advert tag '{tag}' is not configured.");
        return preset?.ID ?? ExperienceResolver.DEFAULT_ID;
    }
}
