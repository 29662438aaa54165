/*
 * Run creates one player per job, each with its own seed, folder and virtual screen, and lets them
 * suffer in parallel. A player prepares a saved profile and easy levels once, then starts the
 * published game on the same data folder again and again. Live ends each game by force and passes
 * its journal on, so that the next start shows what had been saved. Failed lives and the journal
 * add to the same list of complaints, which decides the exit code.
 */
using System.Diagnostics;
using Game.Items;

namespace Month;

/// <summary>
/// Kills the published game in real windows, again and again, and checks that the player loses nothing and is paid once.
/// Every third kill falls into the writing of a prize or a purchase.
/// </summary>
sealed class Killings : IDisposable
{
    const int Level = 12;
    /// <summary>
    /// A player stops early at this number, since further lives would mostly repeat the same
    /// trouble.
    /// </summary>
    const int MaxComplaints = 10;

    /// <summary>The last game gets so many seconds to grant the orders that are left.</summary>
    const int LastSeconds = 20;

    static readonly TimeSpan MaxLife = TimeSpan.FromSeconds(25);
    /// <summary>
    /// The limit for a game that should kill itself; if no prize comes in that time, it is killed
    /// from outside.
    /// </summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    readonly string _game;
    readonly Random _random;
    readonly string _folder = Directory.CreateTempSubdirectory("loopline-killings-").FullName;
    readonly List<string> _complaints = [];
    readonly Journal _journal;
    readonly Process _screen;
    readonly string _display;
    /// <summary>
    /// One life can raise both counts, when the game ends by itself and leaves a half-written file.
    /// </summary>
    int _atPrize,
        _writing;

    Killings(string game, int seed)
    {
        _game = game;
        _random = new(seed);
        _journal = new(_complaints.Add);
        _screen = Process.Start(
            new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "480x860x24"])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        // Xvfb picks a free display and prints its number once it is ready, so this read also
        // waits for the screen.
        _display = $":{_screen.StandardOutput.ReadLine()}";
        Prepare();
    }

    string Saved => Path.Combine(_folder, "data", "saved");

    /// <param name="game">The folder of the published game.</param>
    public static int Run(string game, int kills, int jobs, int seed)
    {
        // Two games without a window cannot run in one process at the same time.
        List<Killings> players = [.. Enumerable.Range(seed, jobs).Select(one => new Killings(game, one))];
        // Spreads the kills without losing the remainder: 10 kills over 4 jobs give 2, 2, 3 and 3.
        Parallel.ForEach(players, new() { MaxDegreeOfParallelism = jobs }, (player, _, index) =>
            player.Suffer((kills + (int)index) / jobs)
        );
        players.ForEach(player => player.Dispose());
        var complaints = players.SelectMany(player => player._complaints).ToList();
        complaints.ForEach(Console.WriteLine);
        Console.WriteLine($"{complaints.Count} complaints");
        return complaints.Count == 0 ? 0 : 1;
    }

    public override string ToString() =>
        $"{_atPrize} right after a prize or an order, {_writing} in the middle of writing a file, "
        + $"{_journal.UnsavedKills} before the last change was saved (at most "
        + $"{_journal.LongestDelay.TotalMilliseconds:0} ms old); {_journal.Wins} wins, {_journal.Purchases} purchases, "
        + $"{_journal.Payments} payments";

    public void Dispose()
    {
        _screen.Kill();
        _screen.Dispose();
        // The links to the published content are removed, not what they point to.
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Gives the player enough lives, and levels that take a few clicks.</summary>
    void Prepare()
    {
        using var game = new Installation();
        // The day of unlimited lives granted below has to count from the present, as the real
        // games run later.
        game.Device.Clock.UtcNow = new RealClock().UtcNow;
        game.Start().SkipTo(Level);
        game.Host.Get<ItemManager>()
            .Apply(new(TransactionType.Void, new UnlimitedPack(GameItems.Lives, TimeMachine.DAY_IN_S), "killings"));
        game.Quit();
        foreach (var (name, content) in game.Files)
        {
            var path = Path.Combine(Saved, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, content);
        }

        // Levels get a real folder and the rest is linked, so levels can be swapped without
        // touching the published game.
        var levels = Directory.CreateDirectory(Path.Combine(_folder, "content", "levels")).FullName;
        foreach (var entry in Directory.GetFileSystemEntries(Path.Combine(_game, "content")))
            if (Path.GetFileName(entry) != "levels")
                File.CreateSymbolicLink(Path.Combine(_folder, "content", Path.GetFileName(entry)), entry);
        // Each file whose name starts with a digit gets the content of level 001, 002 or 003 at
        // random; the upper bound of Next is exclusive.
        foreach (var file in Directory.GetFiles(Path.Combine(_game, "content", "levels")))
            File.Copy(
                char.IsDigit(Path.GetFileName(file)[0])
                    ? Path.Combine(_game, "content", "levels", $"00{_random.Next(1, 4)}.json")
                    : file,
                Path.Combine(levels, Path.GetFileName(file))
            );
    }

    void Suffer(int kills)
    {
        for (var kill = 1; kill <= kills && _complaints.Count < MaxComplaints; kill++)
        {
            Live(kill, isLast: kill == kills);
            if (kill % 10 == 0 || kill == kills)
                Console.WriteLine($"{_display}: {kill} kills, {this}");
        }
    }

    void Live(int number, bool isLast)
    {
        var journal = Path.Combine(_folder, $"{number}.journal");
        // Of 9 kills, the third and sixth die writing; the ninth is the last and runs its full
        // time instead.
        var orders = new Victim.Orders(journal, _random.Next(), DiesWriting: number % 3 == 0 && !isLast);
        // The startup hook loads this assembly into the game's process, and the orders travel
        // there as JSON in a variable.
        var start = new ProcessStartInfo(Path.Combine(_game, "Loopline"))
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment =
            {
                ["DISPLAY"] = _display,
                ["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location,
                [Victim.OrdersVariable] = Json.Serialize(orders),
                [DataFolder.Override] = Path.Combine(_folder, "data"),
                [Content.Override] = Path.Combine(_folder, "content"),
            },
        };
        using var game = Process.Start(start)!;
        // Both streams are drained while the game runs, because a full pipe would block it.
        var errors = game.StandardError.ReadToEndAsync();
        var output = game.StandardOutput.ReadToEndAsync();
        var life =
            isLast ? TimeSpan.FromSeconds(LastSeconds)
            : orders.DiesWriting ? Patience
            : _random.NextDouble() * MaxLife;
        // An exit within the time means that the game ended by itself; the exit code below tells
        // whether it was a kill.
        if (game.WaitForExit(life))
            _atPrize++;
        else
            game.Kill();
        // Kill does not wait, and the files may be read only when the process is gone.
        game.WaitForExit();
        var end = Stopwatch.GetTimestamp();
        // 137 is 128 plus 9, the number of SIGKILL, so a crash or a normal exit is a complaint, as
        // is any error output.
        if (game.ExitCode != 137 || errors.Result != "")
            _complaints.Add($"Life {number} ended with {game.ExitCode}: {errors.Result}{output.Result}");
        // A temporary file left behind shows that the kill cut off a write.
        if (Directory.GetFiles(Saved, "*.tmp").Length > 0)
            _writing++;
        // A game killed very early may not have created its journal.
        if (File.Exists(journal))
            _journal.Add(File.ReadLines(journal), end);
        // Add settles the orders of the life before, so the final count has to come after it.
        if (isLast)
            _journal.Close();
    }
}
