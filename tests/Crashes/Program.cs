/*
 * The program runs itself again as a child with "play" and a folder, kills that child within 0.3
 * seconds and starts the next one on the same folder. Each child must load at least the count that
 * its predecessors reported as saved.
 */
using System.Diagnostics;
using Crashes;

// Checks that progress survives being killed during a save. Run: dotnet run --project tests/Crashes -- 200
if (args is ["play", var folder])
{
    Victim.Play(folder);
    return 0;
}

var rounds = args.Length > 0 ? int.Parse(args[0]) : 20;
var random = new Random(args.Length > 1 ? int.Parse(args[1]) : Environment.TickCount);
var home = Directory.CreateTempSubdirectory("loopline-crashes-").FullName;
int saved = 0,
    inTheMiddle = 0;
try
{
    for (var round = 1; round <= rounds; round++)
    {
        using var game = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, ["play", home]) { RedirectStandardOutput = true }
        )!;
        var started = game.StandardOutput.ReadLine();
        // More than `saved` is fine, because a child may be killed after saving but before
        // printing. A null line means that it ended without output.
        if (started == null || !started.StartsWith("loaded ") || int.Parse(started[7..]) < saved)
        {
            game.Kill();
            Console.WriteLine(
                $"Round {round}: {saved} was saved, but the game says: {started}\n{game.StandardOutput.ReadToEnd()}"
            );
            return 1;
        }

        var end = Stopwatch.GetTimestamp() + (long)(random.NextDouble() * 0.3 * Stopwatch.Frequency);
        _ = Task.Run(() =>
        {
            SpinWait.SpinUntil(() => Stopwatch.GetTimestamp() >= end);
            game.Kill();
        });
        // Reads until the stream closes, so lines printed just before the kill still count.
        while (game.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith("saved "))
                saved = int.Parse(line[6..]);
        game.WaitForExit();
        // A leftover temporary file shows that the kill interrupted a write.
        if (File.Exists(Path.Combine(home, "Profile.json.tmp")) || File.Exists(Path.Combine(home, "b.json.tmp")))
            inTheMiddle++;
    }
    Console.WriteLine(
        $"{rounds} kills, {inTheMiddle} of them in the middle of writing a file; nothing was lost of {saved} saves"
    );
    return 0;
}
finally
{
    Directory.Delete(home, recursive: true);
}
