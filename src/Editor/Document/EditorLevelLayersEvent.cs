/*
 * Carries layer and mode changes to listeners, with the constant passed as the type telling them
 * which change took place. EditorLayersManager dispatches it after its visibility flags have
 * changed, so a handler that queries the manager sees the new state.
 */
namespace Editor.Document;

/// <summary>A change of the visible layers or of the editing mode.</summary>
sealed class EditorLevelLayersEvent(string type, int layerIndex = -1) : Event(type)
{
    /// <summary>
    /// Sent once when all layers are shown or hidden together, without a layer index.
    /// </summary>
    public const string UPDATED = "EditorLevelLayersEvent.UPDATED";
    public const string LAYER_UPDATED = "EditorLevelLayersEvent.LAYER_UPDATED";
    public const string LAYER_MODE = "EditorLevelLayersEvent.LAYER_MODE";
    public const string TOWER_MODE = "EditorLevelLayersEvent.TOWER_MODE";
    public const string TOWER_LAYER_UPD = "EditorLevelLayersEvent.TOWER_LAYER_UPD";
    public const string GENERATOR_MODE = "EditorLevelLayersEvent.GENERATOR_MODE";
    public const string GENERATOR_MODE_OFF = "EditorLevelLayersEvent.GENERATOR_MODE_OFF";
    public const string FIG_GEN_MODE = "EditorLevelLayersEvent.FIG_GEN_MODE";
    public const string FIG_GEN_MODE_OFF = "EditorLevelLayersEvent.FIG_GEN_MODE_OFF";
    public const string PICTURE_BOX_MODE = "EditorLevelLayersEvent.PICTURE_BOX_MODE";

    /// <summary>
    /// Stays -1 when the sender names no layer, so check it before using it as an array index.
    /// </summary>
    public int LayerIndex => layerIndex;

    /// <summary>The object that the event is about, or <c>null</c>.</summary>
    public ObjectData? Record { get; init; }
}
