using Newtonsoft.Json;

namespace Game.Services.Deeplinks;

/// <summary>Writes a message to the log, to test that links arrive.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
sealed class DebugDeeplink : IDeeplinkCommand
{
    [JsonProperty("Message")]
    public string? Message { get; init; }

    public int ID => 0;
    public Type Executor => typeof(DebugDeeplinkExecutor);
}

sealed class DebugDeeplinkExecutor : IDeeplinkExecutor
{
    public Task<bool> Execute(IDeeplinkCommand command, bool isCold)
    {
        if (command is not DebugDeeplink debug || string.IsNullOrWhiteSpace(debug.Message))
            return Task.FromResult(false);
        Log.Info($"[Deeplink] Debug Message: {debug.Message}");
        return Task.FromResult(true);
    }

    public string Generate() => DeeplinkGenerator.Generate(new DebugDeeplink { Message = "42!" });
}
