/*
 * Burns 1.1 s of processor time between two ticks, just over the 1 s limit of `FrameWatch`, and
 * expects one complaint. The loop has to be busy, since sleeping would add no processor time.
 */
using Game.Testing;
using Xunit;

namespace Month.Tests;

public class FrameWatchTests
{
    [Fact]
    public void Complains_of_a_slow_frame()
    {
        var diary = new Diary();
        using var inspector = new Inspector(diary, () => "test");
        using var game = new Installation(project => project.Bind(new FrameWatch(inspector)));
        game.Start();
        diary.Complaints.Clear();

        var end = Environment.CpuUsage.TotalTime + TimeSpan.FromSeconds(1.1);
        while (Environment.CpuUsage.TotalTime < end) { }
        game.Host.Step();

        Assert.Contains("A frame took", Assert.Single(diary.Complaints));
    }
}
