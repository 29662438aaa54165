namespace Kernel.Tests.Session;

public class ReplayTests
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Session", "Replays");

    public static TheoryData<string> Files => [.. Directory.GetFiles(Folder, "*.json").Select(file => Path.GetFileName(file)!)];

    [Theory]
    [MemberData(nameof(Files))]
    public void The_same_game_ends_the_same_way(string file)
    {
        var replay = Replay.Read(Path.Combine(Folder, file));

        Assert.Equal(replay.End, replay.Play(TestLevels.Read(replay.Level)));
    }
}
