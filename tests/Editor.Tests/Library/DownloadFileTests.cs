namespace Editor.Tests;

public class DownloadFileTests
{
    [Fact]
    public void A_name_has_only_characters_that_are_safe_in_a_file() =>
        Assert.Equal(
            "level_My_Group_1_unknown_v3.json",
            EditorLevelsManager.BuildDownloadFileName("My Group/1", "", 3)
        );

    [Fact]
    public void A_document_leaves_out_what_the_level_lacks()
    {
        var level = LevelServerData.Create("Main", "one", 3, new UserData { Role = "QA" }, null);
        var text = EditorLevelsManager.BuildDownloadLevelJson(level);
        Assert.StartsWith(
            """{"groupID":"Main","levelID":"one","version":3,"publish":false,"date":0,"data":{""",
            Compact(text)
        );
        Assert.DoesNotContain("meta", text);
        Assert.DoesNotContain("$type", text);
    }

    static string Compact(string json) => string.Concat(json.Where(static c => !char.IsWhiteSpace(c)));
}
