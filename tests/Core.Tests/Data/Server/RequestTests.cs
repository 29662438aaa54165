using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public sealed class RequestTests : IDisposable
{
    readonly HeadlessHost _host = new(CommonInstaller.Install);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_failing_server_is_asked_again_on_the_next_mirror_after_growing_waits()
    {
        var times = new List<double>();
        using var server = new LocalServer(_ =>
        {
            times.Add(_host.Loop.Frame.Time);
            return (503, "busy");
        });
        Request.Setup("game.test", ["127.0.0.1", "localhost"]);

        var response = Wait(new Request($"http://game.test:{server.Port}/a").Execute());

        Assert.Equal((RequestResult.ProtocolError, 503, "busy"), (response.Result, response.Code, response.Text));
        Assert.Equal(3, server.Requests.Count);
        Assert.NotEqual(server.Requests[0].Host, server.Requests[1].Host);
        Assert.Equal(server.Requests[0].Host, server.Requests[2].Host);
        Assert.True(times[1] >= times[0] + 1 && times[2] >= times[1] + 5, string.Join(' ', times));
        Assert.Equal(2, _host.Lines.Count(line => line.Contains("[Request] Retry scheduled")));
    }

    [Theory]
    [InlineData(404, 1)]
    [InlineData(429, 2)]
    public void Only_temporary_failures_are_retried(int code, int requests)
    {
        using var server = new LocalServer(number => number == 0 ? (code, "no") : (200, "yes"));
        Wait(new Request($"http://127.0.0.1:{server.Port}/").Execute());
        Assert.Equal(requests, server.Requests.Count);
    }

    [Fact]
    public void Unreachable_hosts_and_timeouts_are_connection_errors()
    {
        using var end = new CancellationTokenSource();
        var execution = new Request($"http://127.0.0.1:{LocalServer.FreePort()}/").Execute(ct: end.Token);
        Wait(() => _host.Lines.Any(line => line.Contains("Retry scheduled")));
        end.Cancel();
        Assert.Equal(RequestResult.ConnectionError, Wait(execution).Result);

        using var server = new LocalServer(_ =>
        {
            SpinWait.SpinUntil(() => false, 2000);
            return (200, "");
        });
        Assert.Equal(
            "Request timeout",
            Wait(new Request($"http://127.0.0.1:{server.Port}/").Timeout(1).Reattempts(1).Execute()).Error
        );
    }

    [Theory]
    [InlineData("GET", null, "?a=1%262&b=x%20y", "text/plain", "")]
    [InlineData("POST", null, "", "application/x-www-form-urlencoded", "a=1%262&b=x+y")]
    [InlineData("POST", "{}", "?a=1%262&b=x%20y", "text/json", "{}")]
    [InlineData("PUT", "{}", "", null, "")]
    public void Parameters_and_body_are_sent_according_to_the_method(
        string method,
        string? data,
        string query,
        string? contentType,
        string body
    )
    {
        using var server = new LocalServer(_ => (200, "{\"ok\":1}"));
        var request = new Request($"http://127.0.0.1:{server.Port}/")
            .Method(method)
            .Parameter("b", "x y")
            .Parameter("a", "1&2");
        if (data != null)
            request.Data(data).ContentType("text/json");

        var response = Wait(request.Execute());

        Assert.Equal("{\"ok\":1}", response.Text);
        Assert.Equal(
            (method, query, contentType, body),
            server.Requests.Select(r => (r.Method, r.Query, r.ContentType, r.Body)).Single()
        );
    }

    [Fact]
    public void A_signature_covers_values_and_body()
    {
        var text = new Request("http://127.0.0.1/").Parameter("b", "2").Parameter("a", "1").Data("x").Sign().ToString();
        var signature = text.Split("s=")[1].Split('\n')[0];
        Assert.Equal(signature[0] + Hash.Compute(signature[0] + "12x")[..4], signature);
    }

    [Fact]
    public void The_chosen_environment_persists_until_it_is_unset()
    {
        var config = Json.Deserialize<ServerConfig>(
            """{"Urls":[{"Server":"Board","Production":"https://a.test","Staging":"https://b.test"}]}"""
        )!;
        _host.Services.Inject(config);
        config.Initialize();
        Assert.Equal(("https://a.test", null), (config.Get("Board"), config.Get("Other")));

        config.Set(ServerEnvironment.Staging, isOverride: false);
        config.Set(ServerEnvironment.Production, isOverride: false);
        config.Initialize();
        Assert.Equal("https://b.test", config.Get("Board"));
        config.Unset();
        Assert.Equal("https://a.test", config.Get("Board"));
    }

    T Wait<T>(Task<T> task)
    {
        Wait(() => task.IsCompleted);
        return task.Result;
    }

    /// <summary>Steps the game until the condition holds, yielding real time to the network.</summary>
    void Wait(Func<bool> test)
    {
        for (var frame = 0; frame < 10_000 && !test(); frame++)
        {
            _host.Step();
            SpinWait.SpinUntil(test, 1);
        }
        Assert.True(test());
    }
}
