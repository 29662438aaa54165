namespace Editor.Document;

/// <summary>The edited level, as the editor's state, its HUD and the library see it.</summary>
interface ILevelEditorLocal
{
    /// <summary>Whether the level or its meta data differ from what was last loaded or saved.</summary>
    bool HasUnsavedChanges { get; }

    /// <summary>Like <see cref="HasUnsavedChanges"/>, but leaves open windows alone and does not see what they hold.</summary>
    bool HasRecordedChanges { get; }

    Task Initialize();

    void Undo();

    void Redo();

    /// <summary>Starts a play test, or returns <c>false</c> with the reason.</summary>
    bool PlayLevel(out string? errorMessage);

    /// <summary>Opens a level. A record without data changes nothing.</summary>
    /// <exception cref="InvalidDataException">The level cannot be opened; the present one stays.</exception>
    void Populate(LevelServerData level);

    /// <summary>Tidies the level and returns it as it would be saved. The result shares the live records.</summary>
    LevelData GetLevelData();

    /// <summary>Returns the level as JSON, with all that saving would tidy away and without a new version.</summary>
    string GetLevelText();

    /// <summary>
    /// Lets undo bring back what saving has tidied away, after the stored level was opened in place of the edited one.
    /// </summary>
    /// <param name="text">The level before it was saved, from <see cref="GetLevelText"/>.</param>
    void KeepUnfinished(string text);

    LevelMetaData GetLevelMeta();

    LevelMetaData ClonePartiallyMetaData();

    /// <summary>Notes that the present state is stored.</summary>
    void MarkSaved();

    void CreatePanels();
}
