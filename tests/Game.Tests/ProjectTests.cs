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
            .Where(project => project != "Reserve") // The game does not use it.
            .ToList();
        var game = typeof(GameInstaller).Assembly;
        var reached = game.GetReferencedAssemblies().Append(game.GetName()).Select(assembly => assembly.Name);

        Assert.NotEmpty(projects);
        Assert.Empty(projects.Except(reached));
    }

    /// <summary>Two packages bring a Skia for Linux. Only one of them starts on a system without fontconfig.</summary>
    [Fact]
    public void Drawing_does_not_need_fontconfig()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has fontconfig");
        var library = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "libSkiaSharp.so"));

        Assert.Equal(-1, library.AsSpan().IndexOf("libfontconfig"u8));
    }
}
