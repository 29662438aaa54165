using System.Globalization;

namespace Editor.Library;

/// <summary>A check that may refuse to publish the edited level.</summary>
interface ILevelPublishValidator
{
    bool CanPublish(out string? error);
}

sealed partial class EditorLevelsManager
{
    const string UpgradeTitle = "Upgrade Level";

    [Inject]
    readonly List<ILevelPublishValidator> _validators = [];

    /// <summary>Stores the document over the current level's version.</summary>
    public async Task<bool> SaveLevel()
    {
        if (CurrentLevel is not { } current)
            return false;
        var title = $"Saving Level {current.Label}";
        if (CurrentInfo is not { } info)
            return Report(title, "Used Save As first!");
        if (current.Publish || info.PublishVersion == current.Version)
            return Report(title, "A published version cannot be changed. Use the Upgrade button to start a new one.");
        if (await StoreDocument(current, "Saving", server.SaveLevel, title) is not { } saved)
            return false;
        document.MarkSaved();
        TakeSaved(saved);
        await ReloadLevels();
        Report(title, "Save completed!");
        return true;
    }

    /// <summary>Stores the document as a new level, creating its group if needed, and opens that.</summary>
    public async Task<bool> SaveAsLevel(string groupId, string levelId)
    {
        var edited = document.GetLevelText();
        var level = CopyDocument(groupId, levelId, 1);
        var title = $"Saving Level {level.Label}";
        if (!await EnsureGroup(groupId, $"Save As {level.Label}", title))
            return false;
        if (!await Run($"Start Creating {level.Label}", () => server.CreateLevel(new(level)), title))
            return false;
        document.MarkSaved();
        TakeSaved(level);
        await ReloadLevels();
        return await LoadLevel(groupId, levelId, 1) && KeepUnfinished(edited);
    }

    /// <summary>Stores the document over a level's newest version, or after it if that is published.</summary>
    public async Task<bool> RewriteLevel(StoredLevelInfo target)
    {
        var edited = document.GetLevelText();
        var level = CopyDocument(target.GroupID, target.LevelID, target.CurrentVersion);
        var isStored = target.IsPublished(target.CurrentVersion)
            ? await Run($"Upgrade {level.Label}", () => server.UpgradeLevel(new(level)), $"Upgrade {level.Label}")
            : await Run($"Saving {level.Label}", () => server.SaveLevel(new(level)), $"Saving Level {level.Label}");
        return isStored && await LoadNewest(level) && KeepUnfinished(edited);
    }

    /// <summary>Stores the document as the version after the published one.</summary>
    public async Task<bool> UpgradeCurrentLevel()
    {
        if (CurrentLevel is not { } current)
            return Report(UpgradeTitle, "Can't Upgrade empty level!");
        if (FindGroup(current.GroupID) == null)
            return Report(UpgradeTitle, "Can't Upgrade unsaved level!");
        if (!current.Publish)
            return Report(UpgradeTitle, "Can't upgrade unpublished level!");
        var edited = document.GetLevelText();
        var info = CurrentInfo;
        var target = current with { Version = info?.CurrentVersion ?? current.Version };
        var hasDraft = info != null && info.PublishVersion != info.CurrentVersion;
        var saved = await StoreDocument(
            target,
            "Upgrade",
            hasDraft ? server.SaveLevel : server.UpgradeLevel,
            $"Upgrade {target.Label}"
        );
        return saved != null && await LoadNewest(saved) && KeepUnfinished(edited);
    }

    public async Task<bool> PublishCurrentLevel()
    {
        if (CurrentLevel is not { Label: var label } level)
            return false;
        if (level.Publish)
            return Report("Invalid Operation", $"Level {label} already published!");

        // The checks see the document, but it is the stored version that is published.
        if (document.HasUnsavedChanges)
            return Report("Invalid Operation", $"Level {label} has unsaved changes. Save it first.");
        foreach (var validator in _validators)
            if (!validator.CanPublish(out var error))
                return Report("Publish Validation Failed", error!);
        if (!await yesNoDialog.Ask("Publish Level", $"Publish the Level {label}?"))
            return false;
        var request = new RequestLevelPackage(level.GroupID, level.LevelID, level.Version);
        if (!await Run($"Publishing level {label}", () => server.PublishLevel(request), $"Publishing Level {label}"))
            return false;
        await ReloadLevels();
        return await LoadLevel(level.GroupID, level.LevelID, level.Version);
    }

    /// <summary>Sends the document with a new entry in its history. The entry stays only if it was stored.</summary>
    async Task<LevelServerData?> StoreDocument(
        LevelServerData target,
        string verb,
        Func<RequestLevelPackage, Task<ResponsePackage>> send,
        string failureTitle
    )
    {
        var meta = document.GetLevelMeta();
        meta.AddChangeHistory(CreateHistoryEntry());
        var level = LevelServerData.Create(
            target.GroupID,
            target.LevelID,
            target.Version,
            document.GetLevelData(),
            meta
        );
        if (await Run($"{verb} {level.Label}", () => send(new(level)), failureTitle))
            return level;
        meta.History.RemoveAt(meta.History.Count - 1);
        return null;
    }

    LevelServerData CopyDocument(string groupId, string levelId, int version)
    {
        var meta = document.ClonePartiallyMetaData();
        meta.AddChangeHistory(CreateHistoryEntry());
        return LevelServerData.Create(groupId, levelId, version, document.GetLevelData(), meta);
    }

    ChangeHistoryItemData CreateHistoryEntry()
    {
        var user = server.CurrentUser ?? new();
        return new()
        {
            DisplayName = user.DisplayName,
            Email = user.Email,
            Role = user.Role,
            Time = TimeMachine.Now(timelapse: false).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
        };
    }

    void TakeSaved(LevelServerData level)
    {
        SaveToPref(level.GroupID, level.LevelID, level.Version);
        CurrentLevel = level;
        Announce(GroupsLevelsEvent.LEVEL_SAVED);
    }

    async Task<bool> LoadNewest(LevelServerData level)
    {
        await ReloadLevels();
        return FindLevel(level.GroupID, level.LevelID) is { } info
            ? await LoadLevel(info, info.CurrentVersion)
            : Report(UpgradeTitle, "Can't find meta's of the level.");
    }

    bool KeepUnfinished(string edited)
    {
        document.KeepUnfinished(edited);
        return true;
    }

    async Task<bool> EnsureGroup(string groupId, string progress, string failureTitle)
    {
        if (FindGroup(groupId) != null)
            return true;
        var response = await Run(progress, () => server.CreateGroup(groupId));
        if (!response.Success)
            return Report(failureTitle, response.Error);
        SetCatalogue(response);
        return FindGroup(groupId) != null || Report(failureTitle, "Group data is not updated.");
    }
}
