/*
 * Checks that a server reply that never ends holds up neither save sync, manifest loading nor
 * analytics. The first reply on each path stalls through Write, and later ones are answered
 * normally, so the services must give up and then succeed on a retry.
 */
using Game.Services.Analytics;
using Game.Services.BuiltIn;
using Xunit;

namespace Game.Services.Tests;

public sealed class StalledServerTests
{
    readonly SaveServer _saves = new();
    readonly HashSet<string> _stalled = [];
    int _uploads;

    [Theory]
    [InlineData(0, "Request timeout")]
    [InlineData(1, "Request timeout")]
    [InlineData(int.MaxValue, "exceeds 1000000 bytes")]
    public void Replies_without_an_end_stop_neither_sync_nor_manifest_nor_analytics(int pieces, string reason)
    {
        LoopbackServer? server = null;
        using var game = new Installation(project =>
        {
            server = new(project.Get<ManifestService>(), _saves, new ScriptedService("collector", Collect))
            {
                Stall = (call, reply) => _stalled.Add(call.Path) && Write(reply, pieces),
            };
            server.Install(project, Server.Kestrane, "Vaultrin", QMXImpl.QMXServerURL);
            // One second covers the silent cases of zero or one piece. The endless case passes the
            // size limit with its 1001st piece of 1000 bytes.
            project.Get<Transport>().Limits = new(TimeSpan.FromSeconds(1), 1_000_000);
        });
        game.Start();
        game.Host.Step(300);

        // The wait and the resume event give the services a reason to try again.
        game.Wait(TimeSpan.FromMinutes(11));
        game.Host.Loop.Raise(ApplicationEvent.Resume);
        game.Host.Step(300);

        Assert.Superset(new HashSet<string> { "/manifest", "/sync", "/" }, _stalled);
        Assert.Contains(game.Host.Lines, line => line.Contains("Manifest loading success"));
        Assert.True(_saves.SaveID > 0);
        Assert.True(_uploads > 0);
        foreach (var service in (string[])["manifest", "collector"])
            Assert.Contains(game.Host.Lines, line =>
                line.Contains(server!.AddressOf(service)) && line.Contains(reason) && !line.Contains('\n')
            );
        server!.Dispose();
    }

    static bool Write(Stream reply, int pieces)
    {
        // The task is not awaited, so a write that fails once the client hangs up does not fail
        // the test.
        _ = Task.Run(async () =>
        {
            for (var i = 0; i < pieces; i++)
                await reply.WriteAsync(new byte[1000]);
        });
        return true;
    }

    Reply Collect(Call call)
    {
        _uploads++;
        return Reply.Text("");
    }
}
