namespace Editor.Document;

sealed class LevelEditorSettingsEvent(string type) : Event(type)
{
    /// <summary>A level was loaded.</summary>
    public const string UPDATED = "LevelEditorSettingsEvent.UPDATED";

    public const string CONVEYOR_UPDATED = "LevelEditorSettingsEvent.CONVEYOR_UPDATED";
}

sealed class CommonLevelMetaEvent(string type) : Event(type)
{
    /// <summary>Asks to switch the level's loop flag.</summary>
    public const string LOOP_OPTIONS = "CommonLevelMetaEvent.LOOP_OPTIONS";
}
