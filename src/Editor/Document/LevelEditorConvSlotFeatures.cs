namespace Editor.Document;

/// <summary>The colors and buttons of the conveyor's slots. They have no models, and their changes are not recorded.</summary>
sealed class LevelEditorConvSlotFeatures(LevelModelEditor editor)
{
    public IEnumerable<FeatureOwnerData> AllFeatures => editor.LevelData.GetAllConveyorSlotsFeatures();

    public List<FeatureOwnerData> GetFeaturesByOwner(int slotIndex) =>
        [.. AllFeatures.Where(feature => feature.OwnerID == slotIndex)];

    public void AddSlotFeature(FeatureOwnerData feature) => editor.Insert(feature);

    public void RemoveFeature(int id)
    {
        if (AllFeatures.FirstOrDefault(feature => feature.ID == id) is { } found)
            editor.Remove(found);
    }
}
