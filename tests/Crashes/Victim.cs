/*
 * The child process sets up only the profile services, prints the loaded count and then raises and
 * saves it without end. Its standard output is the protocol that the parent process reads, so the
 * wording of those lines matters.
 */
using Engine.Testing;
using Newtonsoft.Json;

namespace Crashes;

/// <summary>A game that only counts wins and saves until it is killed.</summary>
static class Victim
{
    public static void Play(string folder)
    {
        Log.Written += (level, text, ex) =>
        {
            // An error printed before the "loaded" line becomes the first line that the parent
            // reads, and fails that round.
            if (level == LogLevel.Error)
                Console.WriteLine($"{text} {ex}");
        };
        var loop = new Loop(new FixedClock());
        SynchronizationContext.SetSynchronizationContext(loop.Context);
        using var services = new DependencyContainer("Project");
        services.Bind(loop);
        services.Bind(new DeviceSettings());
        services.Bind(new TestPlatform(folder) { HasThreads = true });
        ProfileServices.Install(services);
        services.Bind(new ProfileBackup("b.json", typeof(Wins)));
        services.Start();
        loop.AddTicks(services);

        var loading = services.Get<ISetupManager>().Setup([SetupID.Profile]);
        // Nothing else drives the loop, so the setup advances only while it is stepped here.
        while (!loading.IsCompleted)
            loop.Step();
        var profile = services.Get<IProfileManager>();
        var wins = profile.Get<Wins>();
        Console.WriteLine($"loaded {wins.Count}");

        while (true)
        {
            for (var i = 0; i < 20; i++)
            {
                wins.Count++;
                loop.Step();
            }
            // Printed only after `Save` has returned true, so the parent never counts on an
            // unconfirmed save.
            if (profile.Save())
                Console.WriteLine($"saved {wins.Count}");
        }
    }
}

/// <summary>A record about as large as that of a long-time player.</summary>
[JsonPolymorph]
sealed class Wins : ProfileRecord
{
    [JsonProperty("History")]
    readonly List<string> _history = [.. Enumerable.Range(0, 4000).Select(i => $"level {i} was won")];

    [JsonProperty("Count")]
    public int Count
    {
        get;
        set => Set(ref field, value);
    }
}
