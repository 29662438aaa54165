using Kernel.Session;

namespace Kernel.Tests.Session;

public class ReplayTests
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Session", "Replays");

    public static TheoryData<string> Files =>
        [.. Directory.GetFiles(Folder, "*.json").Select(file => Path.GetFileName(file)!)];

    [Theory]
    [MemberData(nameof(Files))]
    public void The_same_game_ends_the_same_way(string file)
    {
        var replay = Replay.Read(Path.Combine(Folder, file));
        using var session = new TestSession(TestLevels.Read(replay.Level), seed: replay.Seed);
        for (
            var step = 0;
            replay.Play(
                step,
                session.Level,
                session.Get<TapHandler>(),
                session.Get<GameSpeedManager>(),
                session.Get<IFeatureProcessor>()
            );
            step++
        )
            session.Host.Step();

        Assert.Equal(replay.End, Replay.Describe(session.Level));
    }
}
