using Game.Services.Campaigns;
using Game.Services.Campaigns.Loading;
using Xunit;

namespace Game.Services.Tests.Campaigns;

public class ContentDiagnosticsTests
{
    [Fact]
    public void The_load_that_changed_last_owns_the_tags()
    {
        using var game = new CampaignGame().Start();
        var spring = game.Model!.Campaign;
        var autumn = spring with { ID = "Autumn", Content = "Autumn" };
        var loader = game.Host.Get<LCLoader>();
        var recorder = new TagRecorder();
        var before = DiagnosticsAPI.Diagnostics;
        DiagnosticsAPI.Diagnostics = recorder;
        try
        {
            var replaced = loader.BeginDiagnostics(spring);
            var first = loader.BeginDiagnostics(spring);
            var second = game.Host.Get<ECLoader>().BeginDiagnostics(autumn);
            replaced.Dispose();
            loader.SetDiagnosticsPhase(spring, "");
            Assert.Equal(("Spring", "none"), (recorder.Tags["content.key"], recorder.Tags["content.phase"]));

            first.Dispose();
            Assert.Equal(("Autumn", "EC"), (recorder.Tags["content.key"], recorder.Tags["content.type"]));
            second.Dispose();
            Assert.Empty(recorder.Tags);
        }
        finally
        {
            DiagnosticsAPI.Diagnostics = before;
        }
    }

    [Theory]
    [InlineData("a/spring_0123456789abcdef.bundle", "spring")]
    [InlineData("spring_0123456789abcde.bundle", "spring_0123456789abcde")]
    [InlineData("_0123456789abcdef", "_0123456789abcdef")]
    [InlineData("", null)]
    public void Bundle_names_lose_their_hash(string name, string? tag) =>
        Assert.Equal(tag, ContentDiagnostics.NormalizeBundleName(name));

    sealed class TagRecorder : IDiagnostics
    {
        public Dictionary<string, string> Tags { get; } = [];

        public void SetTag(string tag, string value) => Tags[tag] = value;

        public void SetTags(IReadOnlyDictionary<string, string> tags) => Tags.AddRange(tags);

        public void RemoveTags(IEnumerable<string> tags) => tags.ToList().ForEach(tag => Tags.Remove(tag));

        public IScope StartScope(string name, string operation, string? description) =>
            throw new NotSupportedException();

        public void AddBreadcrumb(
            string message,
            string? category,
            string? type,
            IReadOnlyDictionary<string, string>? data
        ) { }

        public void AddContext<T>(T context)
            where T : IScopeContext { }
    }
}
