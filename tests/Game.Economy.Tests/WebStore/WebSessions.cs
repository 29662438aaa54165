namespace Game.Economy.Tests.WebStore;

/// <summary>A web store's sessions with their statuses, and its answers about them.</summary>
sealed class WebSessions : Dictionary<string, string>
{
    int _opened;

    public Reply Answer(Call call)
    {
        switch (call.Uri.AbsolutePath)
        {
            case "/session":
                var id = $"s{++_opened}";
                this[id] = "PENDING";
                return Reply.Text(Json.Serialize(new { purchaseId = id, url = $"https://pay.example/{id}" }));
            case "/session/discharge":
                Remove((string)Json.Parse(call.Body)["purchaseId"]!);
                return Reply.Text("{}");
            default:
                var sessions = this.Select(pair => $$"""{"purchaseId": "{{pair.Key}}", "status": "{{pair.Value}}"}""");
                return Reply.Text($$"""{"sessions": [{{string.Join(',', sessions)}}]}""");
        }
    }
}
