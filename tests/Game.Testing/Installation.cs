using Engine.Testing;

namespace Game.Testing;

/// <summary>
/// The whole game installed on one device, for tests that restart it, kill it, damage its files or fill its disk.
/// Unexpected errors in the log fail the test when the game stops.
/// </summary>
/// <param name="install">Adds to or changes the game's services at every start.</param>
public sealed class Installation(Action<DependencyContainer>? install = null) : IDisposable
{
    Player? _player;

    public TestDevice Device { get; } = new();

    /// <summary>Whether windows that would open by themselves are held back.</summary>
    public bool IsQuiet { get; init; } = true;

    /// <summary>Whether any error may be logged, for a test that looks at the log itself.</summary>
    public bool ToleratesErrors { get; init; }
    public Player Player => _player ?? throw new InvalidOperationException("The game is not running");
    public HeadlessHost Host => Player.Host;

    /// <summary>While set, every write to the save folder fails.</summary>
    public bool IsDiskFull
    {
        get => Device.Platform.IsDiskFull;
        set => Device.Platform.IsDiskFull = value;
    }

    /// <summary>
    /// The contents of the save folder by relative path. Setting it stops the game and replaces the folder, in which the
    /// last file is then the newest.
    /// </summary>
    public Dictionary<string, byte[]> Files
    {
        // The profile comes last, as in a real save.
        get =>
            Directory
                .EnumerateFiles(Folder, "*", SearchOption.AllDirectories)
                .OrderBy(path => path == PathOf(Profile.FILE_NAME))
                .ToDictionary(path => Path.GetRelativePath(Folder, path), File.ReadAllBytes);
        set
        {
            Stop();
            Directory.Delete(Folder, recursive: true);
            Directory.CreateDirectory(Folder);
            foreach (var (name, content) in value)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
                File.WriteAllBytes(PathOf(name), content);
                if (name != value.Last().Key)
                    File.SetLastWriteTimeUtc(PathOf(name), File.GetLastWriteTimeUtc(PathOf(name)).AddSeconds(-1));
            }
        }
    }

    string Folder => Device.Platform.DataFolder;

    /// <summary>Starts the game, after quitting it if it runs, and waits until it can be played.</summary>
    /// <param name="errors">Texts of the errors that must be logged.</param>
    public Player Start(params IEnumerable<string> errors)
    {
        Launch(errors).WaitForStart();
        return Player;
    }

    /// <summary>Like <see cref="Start"/>, but returns before the first frame.</summary>
    public Player Launch(params IEnumerable<string> errors)
    {
        Quit();
        _player = Player.Launch(install, Device, IsQuiet);
        foreach (var error in errors)
            Host.Expect(error);
        if (ToleratesErrors)
            Host.Tolerate("");
        return _player;
    }

    /// <summary>Closes the game as a player would, if it runs.</summary>
    public void Quit()
    {
        _player?.Host.Loop.Raise(ApplicationEvent.Unfocus);
        _player?.Host.Loop.Raise(ApplicationEvent.Quit);
        Stop();
    }

    /// <summary>Ends the game without letting it write anything more.</summary>
    public void Kill()
    {
        var files = Files;
        Files = files; // Takes back what the game writes while it stops.
    }

    /// <summary>
    /// Steps the running game until a condition holds. Then, for each distinct state that the save folder had after
    /// a frame, restarts the game as if it had been killed there and runs the check.
    /// </summary>
    public void KillAfterEveryFrame(Func<bool> until, Action<Player> check, int frames = 600)
    {
        List<Dictionary<string, byte[]>> states = [];
        Host.Until(
            () =>
            {
                var files = Files;
                if (states.Count == 0 || !AreEqual(states[^1], files))
                    states.Add(files);
                return until();
            },
            frames
        );
        foreach (var state in states)
        {
            Files = state;
            check(Start());
        }
    }

    /// <summary>Plays and returns the save folder as it was after each single write, to set as <see cref="Files"/>.</summary>
    public List<Dictionary<string, byte[]>> RecordWrites(Action play)
    {
        List<Dictionary<string, byte[]>> states = [Files];
        Device.Platform.FileWritten += Record;
        play();
        Device.Platform.FileWritten -= Record;
        return states[1..];

        void Record() => states.Add(Files.OrderBy(IsWritten).ToDictionary());

        bool IsWritten(KeyValuePair<string, byte[]> file) =>
            !states[^1].TryGetValue(file.Key, out var old) || !old.AsSpan().SequenceEqual(file.Value);
    }

    /// <summary>Lets time pass on the device's clock.</summary>
    public void Wait(TimeSpan time) => Device.Clock.UtcNow += time;

    public string PathOf(string file) => Path.Combine(Folder, file);

    public bool Has(string file) => File.Exists(PathOf(file));

    public string Read(string file) => File.ReadAllText(PathOf(file));

    /// <summary>Quits the game and replaces a file.</summary>
    public void Write(string file, string text)
    {
        Quit();
        File.WriteAllText(PathOf(file), text);
    }

    /// <summary>Quits the game and replaces a text in a file. Throws if the file does not contain it.</summary>
    public void Damage(string file, string from, string to)
    {
        Quit();
        var text = Read(file);
        if (!text.Contains(from))
            throw new InvalidOperationException($"{file} does not contain {from}:\n{text}");
        Write(file, text.Replace(from, to));
    }

    public void Dispose()
    {
        using (Device)
            Stop();
    }

    static bool AreEqual(Dictionary<string, byte[]> files, Dictionary<string, byte[]> others) =>
        files.Count == others.Count
        && files.All(file => others.TryGetValue(file.Key, out var other) && other.AsSpan().SequenceEqual(file.Value));

    void Stop()
    {
        var player = _player;
        _player = null;
        player?.Dispose();
    }
}
