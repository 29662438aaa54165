namespace Engine.Testing;

/// <summary>What stays when the game is closed and started again: files, settings and the time.</summary>
public sealed class TestDevice : IDisposable
{
    public FixedClock Clock { get; } = new();

    /// <summary>Falls the same way in each run.</summary>
    public Random Chance { get; init; } = new(1);
    public DeviceSettings Settings { get; } = new();
    public TestPlatform Platform { get; } = new(Directory.CreateTempSubdirectory("loopline-").FullName);

    public void Dispose() => Directory.Delete(Platform.DataFolder, recursive: true);
}
