using Newtonsoft.Json;

namespace Editor.Document;

/// <summary>An entry of a mechanic palette.</summary>
sealed record EditorMechanic(Key KeyCode, LevelObjectType LevelObjectType);

sealed record LevelEditorSettings
{
    /// <summary>Half the height of the view when the editor opens, in level units.</summary>
    public float CameraZoom { get; init; } = 8;

    public float WheelZoomStep { get; init; } = 2;

    /// <summary>The lower left corner of the area that the camera may show.</summary>
    [JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 MinWorldPosition { get; init; } = new(-80, -40);

    [JsonConverter(typeof(JsonConverterVector2))]
    public Vector2 MaxWorldPosition { get; init; } = new(80, 40);

    public IReadOnlyList<EditorMechanic> ConveyorMechanics { get; init; } = [];
    public IReadOnlyList<EditorMechanic> ContainerMechanics { get; init; } = [];
    public IReadOnlyList<EditorMechanic> BlockMechanics { get; init; } = [];

    // The boosters that a play test unlocks.
    public ItemReference AutoFillItem { get; init; } = ItemReference.None;
    public ItemReference StorageItem { get; init; } = ItemReference.None;
    public ItemReference ConveyorSlotItem { get; init; } = ItemReference.None;

    /// <summary>The amounts to which a play test sets the saved game's items.</summary>
    public IReadOnlyList<ConsumablePack> InitBalance { get; init; } = [];

    [JsonIgnore]
    public Bounds Bounds => new(new(MinWorldPosition, 0), new(MaxWorldPosition, 0));
}
