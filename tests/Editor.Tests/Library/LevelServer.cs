using System.Web;

namespace Editor.Tests;

/// <summary>Answers as a level server does, from levels that it keeps in memory.</summary>
sealed class LevelServer(string role) : IService
{
    readonly SortedSet<string> _groups = [];
    readonly List<LevelServerData> _levels = [];

    public string Name => "levels";

    public Reply Answer(Call call)
    {
        var query = HttpUtility.ParseQueryString(call.Uri.Query);
        var (group, id) = (query["group"]!, query["level"]!);
        var versions = _levels.FindAll(level => level.GroupID == group && level.LevelID == id);
        var asked = versions.Find(level => $"{level.Version}" == query["version"]);
        var sent = LevelServerData.Parse<LevelServerData>(call.Body) is { } body ? body with { GroupID = group } : null;
        switch (call.Path)
        {
            case "/user":
                return Json(new UserData { DisplayName = "Robin", Role = role });
            case "/level":
                return asked == null ? Refuse("No such level") : Json(asked);
            case "/level/create" when versions.Count > 0:
                return Refuse("The level exists");
            case "/level/create" or "/level/save":
                _levels.Remove(asked!);
                _levels.Add(sent!);
                break;
            case "/level/upgrade":
                _levels.Add(sent! with { Version = versions.Max(level => level.Version) + 1 });
                break;
            case "/level/publish":
                _levels[_levels.IndexOf(asked!)] = asked! with { Publish = true };
                break;
            case "/level/delete":
                _levels.Remove(asked!);
                break;
            case "/level/move" or "/level/copy" or "/level/rename":
                if (call.Path != "/level/copy")
                    _levels.RemoveAll(versions.Contains);
                _levels.AddRange(
                    versions.Select(level =>
                        level with
                        {
                            GroupID = query["target_group"] ?? group,
                            LevelID = query["target_level"] ?? id,
                        }
                    )
                );
                break;
            case "/group/create":
                _groups.Add(group);
                break;
            case "/group/delete":
                _groups.Remove(group);
                break;
        }
        return Json(new ToolkitData { Data = [.. _groups.Select(Describe)] });
    }

    LevelsGroupData Describe(string group) =>
        new()
        {
            GroupID = group,
            Levels =
            [
                .. from level in _levels
                where level.GroupID == @group
                orderby level.LevelID, level.Version
                group level by level.LevelID into versions
                select new StoredLevelInfo
                {
                    GroupID = @group,
                    LevelID = versions.Key,
                    Versions = [.. versions.Select(level => level.Version)],
                    CurrentVersion = versions.Last().Version,
                    PublishVersion = versions.LastOrDefault(level => level.Publish)?.Version ?? 0,
                    VersionsInfo = [.. versions.Select(level => new LevelVersionInfo(level.Version, level.Publish))],
                },
            ],
        };

    static Reply Json(object value) => Reply.Text(LevelServerData.TextOf(value));

    static Reply Refuse(string error) => Reply.Text(LevelServerData.TextOf(ErrorData.Create("400", error)), 400);
}
