using Engine.Testing;
using Xunit;

namespace Scenes.Tests;

public class SceneTests
{
    public static IEnumerable<TheoryDataRow<string>> Names => Exhibit.All().Select(exhibit => new TheoryDataRow<string>(exhibit.Name));

    /// <summary>Whatever a scene shows can be drawn, stepped and worked without an error in the log.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Every_scene_plays(string name)
    {
        var exhibit = Exhibit.All().Single(e => e.Name == name);
        using var host = new HeadlessHost(exhibit.Open);
        var pictures = 0;

        exhibit.Play(host, _ =>
        {
            pictures++;
            Assert.True(host.Pixels().Distinct().Count() > 100, $"{name} shows next to nothing");
        });

        Assert.True(pictures > 0);
    }
}
