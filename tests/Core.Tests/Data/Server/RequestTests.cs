/*
 * Exercises Request from building to response, against a loopback server, raw TCP listeners and a
 * built-in echo service. The constructor installs the server and the service into a headless host.
 * A test starts a request, and Send or Wait then runs the host until the task is done. Where a
 * transfer has to end in real time, the test first spins until Transport is idle. Signing and the
 * choice of server environment are checked without sending anything.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine.Testing;
using Xunit;

namespace Core.Tests.Data;

public sealed class RequestTests : IDisposable
{
    readonly LoopbackServer _server = new(_ => Reply.Text("{\"ok\":1}"));
    readonly HeadlessHost _host;

    public RequestTests() =>
        _host = new(project =>
        {
            CommonInstaller.Install(project);
            _server.Install(project);
            project.Bind(new ScriptedService("echo", Echo));
        });

    public void Dispose()
    {
        _server.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void A_failing_server_is_asked_again_on_the_next_mirror_after_growing_waits()
    {
        var times = new List<double>();
        _server.Fail = _ =>
        {
            // Records the game loop's time of each attempt, from which the waits between attempts
            // are checked below.
            times.Add(_host.Loop.Frame.Time);
            return Reply.Text("busy", 503);
        };
        Request.Setup("game.test", ["127.0.0.1", "localhost"]);

        var response = Send(new Request($"http://game.test:{_server.Port}/a"));

        Assert.Equal((RequestResult.ProtocolError, 503, "busy"), (response.Result, response.Code, response.Text));
        // Three attempts share two mirrors, so the first and third go to the same one. Which
        // mirror comes first is left open.
        var hosts = _server.Headers.ConvertAll(headers => headers["Host"]);
        Assert.Equal(3, hosts.Count);
        Assert.NotEqual(hosts[0], hosts[1]);
        Assert.Equal(hosts[0], hosts[2]);
        // The waits are at least 1 and then 5 seconds. The third attempt is the last, so only two
        // retries are logged.
        Assert.True(times[1] >= times[0] + 1 && times[2] >= times[1] + 5, string.Join(' ', times));
        Assert.Equal(2, _host.Lines.Count(line => line.Contains("[Request] Retry scheduled")));
    }

    [Theory]
    [InlineData(404, 1)]
    [InlineData(429, 2)]
    public void Only_temporary_failures_are_retried(int code, int requests)
    {
        // Only the first call gets the error code. A 404 ends the request there, while a 429
        // brings a second call, for which this returns null.
        _server.Fail = _ => _server.Calls.Count == 1 ? Reply.Text("no", code) : null;

        Send(new Request(_server.Address));

        Assert.Equal(requests, _server.Calls.Count);
    }

    [Fact]
    public void Cancelling_the_retry_wait_returns_the_connection_error()
    {
        using var end = new CancellationTokenSource();
        // Nothing listens on the port that FreePort has released, so the attempt fails to connect.
        // Cancelling only after the retry is logged ensures that there is already an error to
        // return.
        var execution = new Request($"http://127.0.0.1:{LoopbackServer.FreePort()}/").Execute(ct: end.Token);
        _host.Until(() => _host.Lines.Any(line => line.Contains("Retry scheduled")));
        end.Cancel();
        Assert.Equal(RequestResult.ConnectionError, Wait(execution).Result);
    }

    [Fact]
    public void A_silent_server_times_out()
    {
        _server.IsPaused = true;
        var execution = new Request(_server.Address)
            .Timeout(1)
            .Reattempts(1)
            .Execute(ct: TestContext.Current.CancellationToken);
        SpinWait.SpinUntil(() => !_host.Get<Transport>().IsTransferring, 60_000);
        Assert.Equal("Request timeout", Wait(execution).Error);
    }

    /// <summary>
    /// The cases are a server that says nothing, one that sends a body but neither a length nor an
    /// end, and one that never stops sending. The {0} is filled with the port, and the expected
    /// address lacks ?token=1, so the query must stay out of the error.
    /// </summary>
    [Theory]
    [InlineData("", false, "Request timeout")]
    [InlineData("HTTP/1.1 200 OK\r\n\r\nabc", false, "Request timeout")]
    [InlineData("HTTP/1.1 200 OK\r\n\r\nabc", true, "The reply of http://127.0.0.1:{0}/a exceeds 1000000 bytes")]
    public void A_reply_without_an_end_is_given_up(string start, bool isEndless, string error)
    {
        _server.IsPaused = true;
        _host.Get<Transport>().Limits = new(TimeSpan.FromSeconds(0.5), 1_000_000);
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        var serving = Task.Run(Serve, TestContext.Current.CancellationToken);
        var execution = new Request($"http://127.0.0.1:{port}/a?token=1").Reattempts(1).Execute();

        Assert.True(SpinWait.SpinUntil(() => !_host.Get<Transport>().IsTransferring, 60_000));

        Assert.Equal(string.Format(error, port), Wait(execution).Error);
        Assert.True(serving.Wait(60_000));

        async Task Serve()
        {
            using var client = await listener.AcceptTcpClientAsync();
            var stream = client.GetStream();
            var buffer = new byte[10_000];
            // Waits for the request to arrive before answering it.
            await stream.ReadAtLeastAsync(buffer, 1);
            await stream.WriteAsync(Encoding.ASCII.GetBytes(start));
            try
            {
                // The endless case writes 10,000 bytes at a time and passes the limit of 1,000,000
                // after about 100 writes; it ends with the IOException once the client
                // disconnects. The other cases keep the connection open, without sending more,
                // until the client closes it.
                while (isEndless)
                    await stream.WriteAsync(buffer);
                while (await stream.ReadAsync(buffer) > 0) { }
            }
            catch (IOException) { } // The client has closed the connection.
        }
    }

    /// <summary>
    /// The limit is 30 seconds, and the clock moves twice by 20. Full pieces set the alarm anew, so
    /// it never runs out. Single bytes do not: 30 - 20 leaves 10, the second step rings the alarm,
    /// and the request fails with no progress reported.
    /// </summary>
    [Theory]
    [InlineData(TransferLimits.PieceLength, RequestResult.Success, 1)]
    [InlineData(1, RequestResult.ConnectionError, 0)]
    public void A_slow_reply_may_take_long_unless_it_drips(int piece, RequestResult result, float share)
    {
        var (time, progress) = (new ManualTime(), 0f);
        _server.IsPaused = true;
        _host.Get<Transport>().Limits = new(TimeSpan.FromSeconds(30), 1_000_000) { Clock = time };
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var execution = new Request($"http://{listener.LocalEndpoint}/")
            .Reattempts(1)
            .OnProgress(value => progress = value)
            .Execute();
        using var client = listener.AcceptTcpClient();
        var reply = client.GetStream();
        reply.Write(
            Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {2 * TransferLimits.PieceLength}\r\n\r\n")
        );
        WaitForLimit(2); // The first one was for the request.

        foreach (var count in (int[])[1, 2])
        {
            reply.Write(new byte[piece]);
            // Waits until the piece has been counted before time moves, or the old alarm could
            // ring. Full pieces raise the expected number to 3 and then 4; for single bytes the
            // integer division gives 0, so it stays at 2.
            WaitForLimit(2 + count * piece / TransferLimits.PieceLength);
            time.Advance(TimeSpan.FromSeconds(20));
        }
        Assert.True(SpinWait.SpinUntil(() => !_host.Get<Transport>().IsTransferring, 60_000));

        Assert.Equal((result, share), (Wait(execution).Result, progress));

        void WaitForLimit(int count) => Assert.True(SpinWait.SpinUntil(() => time.SetAlarms >= count, 60_000));
    }

    /// <summary>
    /// Parameters are added as b, a but expected as a, b, so they are sorted by name. A POST
    /// without data carries them as a form, where a space becomes a plus sign; with data they move
    /// to the query, where it becomes %20.
    /// </summary>
    [Theory]
    [InlineData("GET", null, "?a=1%262&b=x%20y", "text/plain", "")]
    [InlineData("POST", null, "", "application/x-www-form-urlencoded", "a=1%262&b=x+y")]
    [InlineData("POST", "{}", "?a=1%262&b=x%20y", "text/json", "{}")]
    [InlineData("PUT", "{}", "", null, "")]
    public void Parameters_and_body_are_placed_by_method(
        string method,
        string? data,
        string query,
        string? contentType,
        string body
    )
    {
        var request = new Request(_server.Address).Method(method).Parameter("b", "x y").Parameter("a", "1&2");
        if (data != null)
            request.Data(data).ContentType("text/json");

        Assert.Equal("{\"ok\":1}", Send(request).Text);

        var call = Assert.Single(_server.Calls);
        Assert.Equal(
            (method, query, contentType, body),
            (call.Method, call.Uri.Query, _server.Headers[0]["Content-Type"], call.Body)
        );
    }

    /// <summary>
    /// The echo service knows only /say, and an unknown path and an unknown service give the same
    /// 404. The data fills the body, so the parameter shows up in the query.
    /// </summary>
    [Theory]
    [InlineData("builtin://echo/say", 200, "POST ?a=1 hello")]
    [InlineData("builtin://echo/other", 404, "Not Found")]
    [InlineData("builtin://unknown/say", 404, "Not Found")]
    public void Built_in_services_answer_a_frame_later_without_the_network(string address, int code, string text)
    {
        var execution = new Request(address)
            .Method("POST")
            .Parameter("a", "1")
            .Data("hello")
            .Execute(ct: TestContext.Current.CancellationToken);
        // Even a built-in answer must not be there before the host has run.
        Assert.False(execution.IsCompleted);

        var response = Wait(execution);

        Assert.Equal((code, text), (response.Code, response.Text));
        Assert.Equal(code == 200, response.Result == RequestResult.Success);
        Assert.Equal(0, _host.Get<Transport>().TransferCount);
    }

    [Fact]
    public void A_signature_covers_values_and_body()
    {
        var text = new Request("http://127.0.0.1/").Parameter("b", "2").Parameter("a", "1").Data("x").Sign().ToString();

        var signature = text.Split("s=")[1].Split('\n')[0];
        // The signature is one leading character and the first four characters of a hash. The hash
        // covers that character, the values in order of their names (a=1, b=2) and the body, hence
        // "12x".
        Assert.Equal(signature[0] + Hash.Compute(signature[0] + "12x")[..4], signature);
    }

    [Fact]
    public void The_chosen_environment_stays_until_it_is_unset()
    {
        var config = Json.Deserialize<ServerConfig>(
            """
            {"Urls":[{"Server":"Board","Production":"https://a.test","Staging":"https://b.test"},
                     {"Server":"Mail","Staging":"https://c.test"}]}
            """
        )!;
        _host.Services.Inject(config);
        config.Initialize();
        // Production applies when nothing has been chosen. Mail has only a Staging address, so it
        // does not count as present yet.
        Assert.Equal(("https://a.test", null), (config.Get("Board"), config.Get("Other")));
        Assert.False(config.Has("Mail"));

        config.Set(ServerEnvironment.Staging, isOverride: false);
        // Without isOverride a later choice does not replace the first one, and neither does
        // initializing again, so Staging stays until Unset.
        config.Set(ServerEnvironment.Production, isOverride: false);
        config.Initialize();
        Assert.Equal("https://b.test", config.Get("Board"));
        Assert.True(config.Has("Mail"));

        config.Unset();
        Assert.Equal("https://a.test", config.Get("Board"));
    }

    static Reply Echo(Call call) =>
        call.Path == "/say" ? Reply.Text($"{call.Method} {call.Uri.Query} {call.Body}") : Reply.NotFound;

    Response Send(Request request) => Wait(request.Execute());

    Response Wait(Task<Response> execution)
    {
        // Until runs the host up to the end of the task, so reading Result does not block the
        // thread that has to run the frames.
        _host.Until(execution);
        return execution.Result;
    }
}
