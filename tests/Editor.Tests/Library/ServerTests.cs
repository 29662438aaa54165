using Engine.Testing;

namespace Editor.Tests;

public sealed class ServerTests : IDisposable
{
    const string Group = "Set A&B";

    LoopbackServer _server = null!;
    ChangedContent _content = null!;
    Designer _designer = null!;

    HeadlessHost Host => _designer.Host;
    EditorLevelsManager Library => _designer.Library;

    public void Dispose()
    {
        _designer.Dispose();
        _server.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void A_level_is_saved_published_upgraded_and_loaded_in_its_earlier_version()
    {
        Start("Admin", "one");
        var first = _designer.Level.CellBlocks.Count;
        Assert.Equal(
            ["/user", "/", "/group/create?group=Set%20A%26B", "/level/create?group=Set%20A%26B&level=one&version=1"],
            _server.Calls.Take(4).Select(call => call.Uri.PathAndQuery)
        );
        Assert.DoesNotContain("$type", _server.Calls[3].Body);
        Host.Click("Publish");
        Host.Click("YES");
        Host.Until(() => Library.CurrentLevel!.Publish);
        Host.Click("Save");
        Assert.Contains("Upgrade", _designer.Dismiss());

        _designer.History.AddAction(new RemoveObjectUndo(_designer.Level.CellBlocks[0]));
        Host.Click("Upgrade");
        Host.Until(() => Library.CurrentLevel!.Version == 2);
        Assert.Equal(first - 1, _designer.Level.CellBlocks.Count);
        Assert.Equal("Robin", _designer.Get<ILevelEditorLocal>().GetLevelMeta().History[^1].DisplayName);

        // Hiding every layer hides no mismatch.
        Host.Click("All");
        Host.Click("Publish");
        _designer.Shot("refused");
        Assert.Empty(_designer.Get<LevelStatistics>().GetFieldStat(onlyGenerator: false));
        Assert.StartsWith("Check slots/blocks!\n color: <color=#", _designer.Dismiss());
        _designer.History.AddAction(new RemoveObjectUndo(_designer.Level.CellBlocks[0]));
        Host.Click("Publish");
        Assert.Contains("unsaved changes", _designer.Dismiss());
        _designer.History.Undo();

        _designer.Choose("Version", "[P] 1");
        Host.Until(() => Library.CurrentLevel!.Version == 1);
        Assert.Equal(first, _designer.Level.CellBlocks.Count);

        Host.Click("Levels");
        Host.Click("Select All");
        _designer.Shot("server-panel");
        Host.Click("Publish Selected");
        Host.Click("YES");
        Assert.Equal("Publish levels:\none", _designer.Dismiss());
        Assert.Equal(2, Library.CurrentInfo!.PublishVersion);
    }

    [Theory]
    [InlineData("Guest", 0)]
    [InlineData("QA", 1)]
    [InlineData("LD", 3)]
    [InlineData("Admin", 4)]
    public void A_role_is_refused_what_it_may_not_do_without_a_request(string role, int allowed)
    {
        Start(role);
        var api = _designer.Get<ILevelsServerApiV1>();
        var level = new RequestLevelPackage(LevelServerData.Create(Group, "one", 1, "{}", "{}"));
        Func<Task<ResponsePackage>>[] calls =
        [
            async () => await api.LoadDatabase(),
            async () => await api.CreateGroup(Group),
            () => api.CreateLevel(level),
            () => api.PublishLevel(level),
        ];
        _server.Calls.Clear();
        foreach (var (index, call) in calls.Index())
        {
            var response = call();
            Host.Until(response);
            Assert.Equal(
                index < allowed ? null : "BAD_ACCESS",
                response.Result.Success ? null : response.Result.Status
            );
        }
        Assert.Equal(allowed, _server.Calls.Count);
        var result = role == "Admin" ? "Success\n{" : "Failure: No Access";
        Assert.Contains(Host.Lines, line =>
            line.Contains($"[LevelsServerApiV1] publish Level {Group}:one/1 - {result}")
        );
    }

    [Theory]
    [InlineData("stops", "two: ")]
    [InlineData("page", "two: The server's reply cannot be read. It is a web page.")]
    [InlineData("silent", "two: The server did not answer within 30 seconds")]
    public void A_failing_move_names_its_levels_and_leaves_the_editor_usable(string failure, string message)
    {
        Start("LD", "one", "two");
        var open = _designer.Text;
        Host.Tolerate("[LevelsServerApiV1]");
        var moving = Library.MoveToGroup(Library.FindGroup(Group)!.Levels, "Other");
        Host.Until(() => _server.Calls[^1].Path == "/level/move");
        if (failure == "stops")
            _server.Dispose();
        _server.Fail = _ => Reply.Text("<html>Sign in</html>");
        _server.IsPaused = failure == "silent";
        Host.Until(() => moving.IsCompleted, 70 * 60);
        Assert.StartsWith(message, _designer.Dismiss());
        Assert.False(_designer.Get<UISolutionContext>().HasBlocker);
        Assert.Equal(open, _designer.Text);
    }

    [Theory]
    [InlineData("""{"data": [null]}""")]
    [InlineData("""{"data": [{"groupID": "A", "levels": [null]}]}""")]
    [InlineData("""{"data": [{"groupID": "A", "levels": [{"levelID": "a", "data": [null]}]}]}""")]
    public void A_catalogue_with_a_gap_is_refused_and_the_old_one_stays(string reply)
    {
        Start("LD", "one");
        Host.Expect("Load Metadata - Failure");
        _server.Fail = _ => Reply.Text(reply);
        Host.Until(Library.ReloadLevels());
        Assert.EndsWith("A list has a null entry.", _designer.Dismiss());
        Assert.NotNull(Library.CurrentInfo);
    }

    /// <summary>Opens the editor with a server, and stores the first shipped level under each name.</summary>
    void Start(string role, params string[] levelIds)
    {
        _server = new(new LevelServer(role));
        var balance = File.ReadAllText(Content.Find().PathOf("configs/BalanceConfig.json"));
        _content = new(
            "BalanceConfig.json",
            balance.Replace("\"LevelsUrl\": \"\"", $"\"LevelsUrl\": \"{_server.Address}\"")
        );
        _designer = new(project => _server.Install(project), _content.Device);
        Host.Step(120);
        Library.SetCurrentLevelData(
            LevelServerData.CreateEmpty() with
            {
                Data = File.ReadAllText(Content.Find().PathOf("levels/001.json")),
            }
        );
        foreach (var id in levelIds)
            Host.Until(Library.SaveAsLevel(Group, id));
    }
}
