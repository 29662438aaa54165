using Kernel.Level;

namespace Levels.Tests;

public class TutorialPlacingTests
{
    /// <summary>If this fails after the levels have changed, run <c>levels tutorials</c>.</summary>
    [Fact]
    public void Each_mechanic_is_explained_alone_on_its_first_level()
    {
        var placing = new TutorialPlacing();

        Assert.Equal($"{placing.Tutorials}\n", File.ReadAllText(TutorialPlacing.TutorialsPath));
        Assert.Equal($"{placing.Spoiler}\n", File.ReadAllText(TutorialPlacing.SpoilerPath));
        Assert.All(placing.Schedule, level => Assert.Single(level));
    }

    /// <summary>Portals explain themselves, and buttons come with their doors.</summary>
    [Fact]
    public void Each_mechanic_has_a_tutorial() =>
        Assert.Equal(
            [LevelMechanicIds.Portal, LevelMechanicIds.LockedSlot],
            LevelMechanicsResolver.Names.Except(TutorialPlacing.Taught.Values)
        );
}
