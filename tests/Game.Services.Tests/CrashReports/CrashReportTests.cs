using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using Game.Services.CrashReports;
using Xunit;

namespace Game.Services.Tests.CrashReports;

public sealed class CrashReportTests
{
    const string Remote =
        """{"SentryConfig_Development":{"Environment":1,"SampleRate":0.05,"MaxBreadcrumbs":5,"EventLimit":3}}""";

    [Fact]
    public void After_consent_errors_are_reported_with_their_tags_up_to_one_below_the_limit()
    {
        using var server = new ReportServer();
        using var calendar = new TestCalendar(new(2026, 1, 1)).SetParameters(Remote);
        using var game = new Installation(project =>
        {
            calendar.Install(project);
            project.Get<ServerConfig>().SetAddress(CrashReportManager.Server, server.Address);
        });
        var host = game.WithoutConsent().Launch().Host;
        host.Tolerate("[Test]");
        host.Step(60);
        Log.Error("[Test] before consent");
        host.Click("customgdpr.btn");
        game.Player.WaitForStart();
        var user = host.Get<IProfileManager>().UserID;

        Log.Error("[Test] cancelled", new TaskCanceledException());
        foreach (var name in (string[])["first", "second", "third"])
            Log.Error($"[Test] {name}", new InvalidOperationException(name));
        SpinWait.SpinUntil(() => server.Errors.Count >= 2, TimeSpan.FromSeconds(60));
        game.Quit();

        Assert.Collection(
            server.Errors.OrderBy(body => body.Contains("[Test] second")),
            first => Assert.Contains("[Test] first", first),
            second => Assert.Contains("[Test] second", second)
        );
        Assert.All(server.Errors, body =>
        {
            Assert.Contains($"\"game.user_id\":\"{user}\"", body);
            Assert.Contains("\"memory.managed_used_size\"", body);
            Assert.Contains("\"environment\":\"Development\"", body);
            Assert.DoesNotContain("server_name", body);
        });
    }

    [Fact]
    public void A_remote_configuration_is_kept_for_the_next_start_until_it_is_withdrawn()
    {
        using var calendar = new TestCalendar(new(2026, 1, 1)).SetParameters(Remote);
        using var game = new Installation(calendar.Install);
        game.Start();
        calendar.SetParameters("{}");
        var configuration = game.Launch().Host.Get<GameSentryOptionConfiguration>();
        Assert.Equal(3, configuration.Config.EventLimit);

        game.Player.WaitForStart();
        Assert.Equal((50, false), (configuration.Config.EventLimit, game.Device.Settings.Has(SentryConfig.KEY)));
    }

    /// <summary>Accepts reports on its own thread, because the reporter does not send through the game's loop.</summary>
    sealed class ReportServer : IDisposable
    {
        readonly HttpListener _listener = new();
        readonly ConcurrentQueue<string> _bodies = [];

        public ReportServer()
        {
            var port = LoopbackServer.FreePort();
            Address = $"http://key@127.0.0.1:{port}/1";
            _listener.Prefixes.Add($"http://127.0.0.1:{port}/");
            _listener.Start();
            _ = Task.Run(Serve);
        }

        public string Address { get; }
        public List<string> Errors => [.. _bodies.Where(body => body.Contains("{\"type\":\"event\""))];

        public void Dispose() => _listener.Close();

        async Task Serve()
        {
            while (true)
            {
                var context = await _listener.GetContextAsync();
                using var body = new StreamReader(
                    new GZipStream(context.Request.InputStream, CompressionMode.Decompress)
                );
                _bodies.Enqueue(await body.ReadToEndAsync());
                context.Response.Close();
            }
        }
    }
}
