using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Game.Meta.EmailCollection.EmailCollectionManager;

namespace Game.Meta.EmailCollection;

public enum EmailStatus
{
    CONFIRMED = 0,
    SENT = 1,
    INVALID = 2,
    NEW = 3,
    ALREADY_REGISTERED = 4,
}

public sealed record EmailStatusResponse(
    [property: JsonProperty("userId")] string? UserId,
    [property: JsonProperty("status", Required = Required.Always)] EmailStatus Status
)
{
    public override string ToString() => $"{UserId}:{Status}";
}

sealed record EmailErrorResponse([property: JsonProperty("apiCode")] string? ApiCode)
{
    public const string AlreadyRegisteredApiCode = "EMAIL_ALREADY_REGISTERED";
}

/// <summary>The client of the e-mail service. An unreadable answer throws a <see cref="JsonException"/>.</summary>
sealed class PostOfficeClient(ServerConfig servers, IProfileManager profiles, EmailCollectionManager manager)
{
    public const string PostOffice = "PostOffice";

    /// <returns>The state of the address, or <c>null</c> if the request failed.</returns>
    public async Task<EmailStatusResponse?> RegisterEmailRequest(string email, CancellationToken ct)
    {
        var body = new JObject
        {
            ["userId"] = profiles.UserID,
            ["email"] = email.Trim(),
            ["offer"] = true,
            ["subscribed"] = true,
        };
        // The service expects a signature that does not cover the body.
        var response = await Send(
            Create("register")
                .Method("POST")
                .ContentType("application/json")
                .Sign()
                .Data(body.ToString(Formatting.None)),
            ct
        );
        if (response.Result == RequestResult.Success)
            return Json.Deserialize<EmailStatusResponse>(response.Text);
        Log.Warning($"{Tag} Request failure - {response.Error}");
        if (response.Data.Length == 0)
            return null;
        if (IsAlreadyRegistered(response.Text))
        {
            Log.Warning($"{Tag} Response body! {response.Text}");
            return new(null, EmailStatus.ALREADY_REGISTERED);
        }
        Log.Error($"{Tag} Response body! {response.Text}");
        return null;
    }

    public async Task<EmailStatusResponse?> CheckEmailRequest(CancellationToken ct) =>
        await Get("check", ct) is (var text, true) ? Json.Deserialize<EmailStatusResponse>(text) : null;

    /// <summary>Removes the player's address. Returns the answer, or the error.</summary>
    public Task<(string Text, bool Success)> CleanEmailRequest(CancellationToken ct) => Get("clean", ct);

    static bool IsAlreadyRegistered(string body)
    {
        try
        {
            return Json.Deserialize<EmailErrorResponse>(body)?.ApiCode == EmailErrorResponse.AlreadyRegisteredApiCode;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    static async Task<Response> Send(Request request, CancellationToken ct)
    {
        var response = await request.Execute(ct: ct);
        ct.ThrowIfCancellationRequested();
        if (response.Result == RequestResult.Success)
            Log.Info($"{Tag} Request success! {response.Text}");
        return response;
    }

    async Task<(string Text, bool Success)> Get(string path, CancellationToken ct)
    {
        var response = await Send(Create(path).Parameter("userId", profiles.UserID).Sign(), ct);
        if (response.Result == RequestResult.Success)
            return (response.Text, true);
        Log.Error($"{Tag} Request failure - {response.Error}");
        if (response.Data.Length > 0)
            Log.Error($"{Tag} Response body! {response.Text}");
        return (response.Error, false);
    }

    // The window cannot be closed during a request, so there is always a timeout.
    Request Create(string path) =>
        new Request($"{servers.Get(PostOffice)}/email/{path}").Timeout(
            manager.Config.RequestTimeout > 0
                ? int.CreateSaturating(manager.Config.RequestTimeout)
                : EmailCollectionConfig.DefaultRequestTimeout
        );
}
