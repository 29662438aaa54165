namespace Engine.Testing;

/// <summary>A platform that records the game's requests.</summary>
public sealed class TestPlatform(string dataFolder) : IPlatform
{
    public string Name => "Linux";
    public string DeviceModel => "Test bench";
    public string DeviceName => "Tester";
    public string Language { get; set; } = "en";
    public float RefreshRate => 60;
    public bool IsNetworkReachable { get; set; } = true;
    public string DataFolder => dataFolder;
    public string Clipboard { get; set; } = "";

    public List<string> OpenedUrls { get; } = [];
    public bool HasQuit { get; private set; }

    public void OpenUrl(string url) => OpenedUrls.Add(url);

    public void Quit() => HasQuit = true;

    /// <summary>Makes every write to the data folder fail.</summary>
    public bool IsDiskFull { get; set; }

    /// <summary>Raised after a file was replaced.</summary>
    public event Action? FileWritten;

    public void WriteFile(string path, ReadOnlySpan<byte> content)
    {
        ThrowIfDiskFull();
        SafeFile.Write(path, content, flushToDisk: false);
        FileWritten?.Invoke();
    }

    public void AppendFile(string path, string text)
    {
        ThrowIfDiskFull();
        File.AppendAllText(path, text);
    }

    /// <summary>Whether background work runs on the thread pool, as in the real game.</summary>
    public bool HasThreads { get; set; }

    /// <summary>Runs the work synchronously by default, so that tests are deterministic.</summary>
    public Task<T> Background<T>(Func<T> work)
    {
        if (HasThreads)
            return Task.Run(work);
        var task = new Task<T>(work);
        task.RunSynchronously(TaskScheduler.Default);
        return task;
    }

    void ThrowIfDiskFull()
    {
        if (IsDiskFull)
            throw new IOException("No space left on device");
    }
}
