using System.Diagnostics;
using Engine.Testing;
using Game.Services.SaveSync;

namespace Bench.Figures;

/// <summary>Measures what a sync of a large profile adds to a frame. The server's own time is left out.</summary>
sealed class SyncFigure : Figure
{
    public override void Measure()
    {
        using var device = new TestDevice();
        using var player = Player.AtHome(3, Install, device);

        // Not before the start, which is given a number of frames and would outrun its background work.
        device.Platform.HasThreads = true;
        var (host, storage) = (player.Host, player.Host.Get<IProfileManager>().Get<StorageProfile>());
        for (var i = 0; i < 5000; i++)
            storage.Set($"a setting with a rather long name, number {i}", true);
        host.Step(60);

        var manager = host.Get<VaultrinManager>();
        var longest = new List<double>();
        for (var run = 0; run < 9; run++)
        {
            manager.Clear();
            var start = Stopwatch.GetTimestamp();
            var sync = manager.Load(force: false);
            var frames = new List<double> { Stopwatch.GetElapsedTime(start).TotalMilliseconds };
            while (!sync.IsCompleted)
            {
                Thread.Yield();
                start = Stopwatch.GetTimestamp();
                host.Step();
                frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            longest.Add(frames.Max());
        }
        Report("longest frame of a sync of 250 KB, without drawing", longest.Order().ElementAt(4), "ms", 4, 2);
    }

    static void Install(DependencyContainer project)
    {
        project.Bind(new ScriptedService("saves", _ => SaveServer.Signed("OK")), typeof(IService));
        project.Get<ServerConfig>().SetAddress(VaultrinClient.Vaultrin, "builtin://saves");
    }
}
