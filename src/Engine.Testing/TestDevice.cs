namespace Engine.Testing;

/// <summary>The state that survives a restart of the game: files, settings and the clock.</summary>
public sealed class TestDevice : IDisposable
{
    public FixedClock Clock { get; } = new();

    /// <summary>Seeded, so that every run gets the same numbers.</summary>
    public Random Random { get; init; } = new(1);

    /// <summary>The content to run with, or <c>null</c> for the shipped one.</summary>
    public Content? Content { get; init; }

    /// <summary>Decodes sound files. By default, each is decoded once per process.</summary>
    public ISoundLoader Sounds { get; init; } = new SharedSounds();

    public DeviceSettings Settings { get; } = new();
    public TestPlatform Platform { get; } = new(TempFolders.Create("device"));

    /// <inheritdoc cref="TestPlatform.HasThreads"/>
    public bool HasThreads
    {
        init => Platform.HasThreads = value;
    }

    public void Dispose() => Directory.Delete(Platform.DataFolder, recursive: true);
}
