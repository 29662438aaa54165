using Xunit;

namespace Game.Tests;

public class ProjectTests
{
    /// <summary>Type discovery follows assembly references, and the compiler drops those that no code uses.</summary>
    [Fact]
    public void The_game_installer_reaches_every_feature_project()
    {
        var projects = Directory
            .EnumerateFiles(Content.Find().PathOf("../src"), "*.csproj", SearchOption.AllDirectories)
            .Where(file => File.ReadAllText(file).Contains("Feature.props"))
            .Select(Path.GetFileNameWithoutExtension)
            .ToList();
        var game = typeof(GameInstaller).Assembly;
        var reached = game.GetReferencedAssemblies().Append(game.GetName()).Select(assembly => assembly.Name);

        Assert.NotEmpty(projects);
        Assert.Empty(projects.Except(reached));
    }
}
