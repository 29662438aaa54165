using System.Text;

namespace Core.Data;

/// <summary>
/// An HTTP request that retries on the domain's next mirror. Network errors do not throw: the result is the response
/// of the last attempt.
/// </summary>
public sealed class Request(Uri uri)
{
    /// <summary>The range of the digest used as the signature. Must match the servers.</summary>
    const int SignatureStart = 0,
        SignatureLength = 4;

    static readonly int[] RETRY_DELAYS_MS = [1000, 5000, 15000];
    static readonly Dictionary<string, DomainSet> MIRRORS = [];

    DomainSet? _domains = MIRRORS.GetValueOrDefault(uri.Host);
    string _method = "GET";
    string _contentType = "text/plain";
    IDictionary<string, string> _headers = new Dictionary<string, string>();
    IDictionary<string, string> _parameters = new SortedDictionary<string, string>(ByName);
    string? _data;
    byte[]? _encodedData;
    int _reattempts = 3;
    int _timeout;
    int _timeoutIncrement;
    int _timeoutIncrementLimit;
    Action<float>? _progress;
    Action<string> _onRetry = Log.Warning;

    public Request(string uri)
        : this(new Uri(uri)) { }

    /// <summary>Orders names ignoring case, lower case first, as the servers do to check a signature.</summary>
    static Comparer<string> ByName { get; } =
        Comparer<string>.Create(
            static (a, b) =>
                StringComparer.OrdinalIgnoreCase.Compare(a, b) is var order and not 0
                    ? order
                    : StringComparer.Ordinal.Compare(b, a)
        );

    /// <summary>Routes later requests for the domain to these hosts in turn.</summary>
    public static void Setup(string domain, IReadOnlyList<string> mirrors) => MIRRORS[domain] = new DomainSet(mirrors);

    /// <summary>Returns the signature of a request's or a reply's text: the prefix and part of the digest.</summary>
    public static string SignatureOf(char prefix, string text) =>
        prefix + Hash.Compute(prefix + text).Substring(SignatureStart, SignatureLength);

    /// <summary>Sets the mirrors for this request only. With no hosts, the address is used unchanged.</summary>
    public Request OverrideMirrors(params string[] hosts)
    {
        _domains = hosts.Length > 0 ? new DomainSet(hosts) : null;
        return this;
    }

    public Request Method(string method)
    {
        _method = method;
        return this;
    }

    public Request Header(string name, string value)
    {
        _headers[name] = value;
        return this;
    }

    public Request Headers(IDictionary<string, string> headers)
    {
        _headers = headers;
        return this;
    }

    public Request Parameter(string name, string value)
    {
        _parameters[name] = value;
        return this;
    }

    /// <summary>Replaces the parameters, keeping the dictionary's order.</summary>
    public Request Parameters(IDictionary<string, string> parameters)
    {
        _parameters = parameters;
        return this;
    }

    public Request Data(string data)
    {
        _data = data;
        return this;
    }

    /// <summary>Sets a body that is already encoded. <see cref="Sign()"/> does not cover it.</summary>
    public Request Data(byte[] data)
    {
        _encodedData = data;
        return this;
    }

    public Request ContentType(string contentType)
    {
        _contentType = contentType;
        return this;
    }

    /// <summary>Signs the parameters and body that have been set so far.</summary>
    public Request Sign() => Sign(Running<Random>.Service.Next(10));

    /// <summary>Signs with a given random digit, so that it can run off the main loop.</summary>
    public Request Sign(int digit) =>
        Parameter("s", SignatureOf((char)('0' + digit), string.Concat(_parameters.Values) + _data));

    /// <summary>Sets a callback that receives the progress, from 0 to 1, once per frame.</summary>
    public Request OnProgress(Action<float> progress)
    {
        _progress = progress;
        return this;
    }

    /// <summary>Sets a callback that receives the line about each retry, instead of the log.</summary>
    public Request OnRetry(Action<string> report)
    {
        _onRetry = report;
        return this;
    }

    /// <summary>Sets the total number of attempts. At least one is made.</summary>
    public Request Reattempts(int count)
    {
        _reattempts = count;
        return this;
    }

    /// <summary>Sets the timeout of the whole attempt in seconds. 0 means that it only ends when it is too slow.</summary>
    public Request Timeout(int seconds)
    {
        _timeout = seconds;
        return this;
    }

    public Request TimeoutIncrementPerAttempt(int seconds, int limit)
    {
        _timeoutIncrement = seconds;
        _timeoutIncrementLimit = limit;
        return this;
    }

    /// <param name="queue">Whether to wait for a free download slot.</param>
    public async Task<Response> Execute(bool queue = false, CancellationToken ct = default)
    {
        var loop = Running<GameClock>.Service.Loop;
        for (var attempt = 0; ; attempt++)
        {
            var response = await Attempt(attempt, queue, ct);
            if (ct.IsCancellationRequested || !response.IsRetryable)
                return response;
            _domains?.Next();
            if (attempt + 1 >= _reattempts)
                return response;

            var delay = RETRY_DELAYS_MS[Math.Min(attempt, RETRY_DELAYS_MS.Length - 1)];
            _onRetry(
                $"[Request] Retry scheduled: attempt {attempt + 1}/{_reattempts} failed, "
                    + $"next attempt {attempt + 2}/{_reattempts} in {delay}ms. "
                    + $"method={response.Method}, uri={response.Uri}, result={response.Result}, code={response.Code}, error={response.Error}"
            );
            try
            {
                await loop.Delay(delay / 1000f, ct);
            }
            catch (OperationCanceledException)
            {
                return response;
            }
        }
    }

    public override string ToString()
    {
        var text = new StringBuilder(
            $"uri: {uri}\nmethod: {_method}\ntimeout: {_timeout}\ncontentType: {_contentType}\n"
        );
        Write("headers:", _headers);
        Write("parameters:", _parameters);
        return text.Append($"data: {_data}\n").ToString();

        void Write(string title, IDictionary<string, string> values)
        {
            if (values.Count == 0)
                return;
            text.Append(title).Append('\n');
            foreach (var (name, value) in values)
                text.Append($"    {name}={value}\n");
        }
    }

    async Task<Response> Attempt(int number, bool queue, CancellationToken ct)
    {
        using var message = Build();
        var timeout = _timeout + Math.Min(_timeoutIncrement * number, _timeoutIncrementLimit);
        return await Running<Transport>.Service.Send(message, timeout, queue, _progress, ct);
    }

    HttpRequestMessage Build()
    {
        var address = _domains == null ? uri : new UriBuilder(uri) { Host = _domains.Get() }.Uri;
        var body = _encodedData ?? Encoding.UTF8.GetBytes(_data ?? "");
        HttpContent? content = null;
        switch (_method)
        {
            case "GET":
                address = address.Query(_parameters);
                content = Content([]);
                break;
            case "POST" or "DELETE" when body.Length > 0:
                address = address.Query(_parameters);
                content = Content(body);
                break;
            case "POST" or "DELETE" when _parameters.Count > 0:
                content = new FormUrlEncodedContent(_parameters);
                break;
        }

        var message = new HttpRequestMessage(new HttpMethod(_method), address) { Content = content };
        foreach (var (name, value) in _headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                content?.Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    RequestBody Content(byte[] body)
    {
        var content = new RequestBody(body);
        content.Headers.TryAddWithoutValidation("Content-Type", _contentType);
        return content;
    }
}
