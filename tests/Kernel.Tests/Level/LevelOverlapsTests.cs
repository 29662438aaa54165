using System.Numerics;
using Kernel.Level;

namespace Kernel.Tests.Level;

public class LevelOverlapsTests
{
    [Fact]
    public void Writing_a_level_does_not_change_the_nearest_segment()
    {
        var level = new LevelData();
        Vector2[] places = [new(-0.068f, 0.717f), new(0.6789f, 0.2379f)];
        foreach (var place in places)
            level.ConveyorSegments.Add(new() { ID = level.GetNextInstanceId(), Position = place });

        Assert.Equal(Nearest(LevelData.Parse(level.ToText())), Nearest(level));

        static int Nearest(LevelData level) => LevelOverlaps.NearestSegments(level, default, count: 1).Single();
    }
}
