using Newtonsoft.Json;

namespace Game.Services.Deeplinks;

/// <summary>Shows a message whose header and description are given as text keys.</summary>
[JsonPolymorph, JsonObject(MemberSerialization.OptIn)]
sealed class InAppDeeplink : IDeeplinkCommand
{
    [JsonProperty("HeaderKey")]
    public string? HeaderKey { get; init; }

    [JsonProperty("DescriptionKey")]
    public string? DescriptionKey { get; init; }

    public int ID => 0;
    public Type Executor => typeof(InAppDeeplinkExecutor);
}

/// <summary>Shows a link's message now or, if the game is loading, on the next screen.</summary>
sealed class InAppDeeplinkExecutor(IActionQueue queue, IGameStateManager states, IGameStateHolder holder)
    : IDeeplinkExecutor
{
    /// <summary>The message whose window has not started to show yet.</summary>
    InAppDeeplink? _deeplink;

    public Task<bool> Execute(IDeeplinkCommand command, bool isCold)
    {
        Log.Info($"[InAppDeeplinkExecutor] Execute cold: {isCold}");
        if (command is not InAppDeeplink deeplink)
            return Task.FromResult(false);
        _deeplink = deeplink;
        if (!isCold && !states.IsSwitching && holder.CurrState != typeof(InitState))
            ShowWindow(deeplink, queue.Execute).Forget();
        return Task.FromResult(true);
    }

    public string Generate() =>
        DeeplinkGenerator.Generate(
            new InAppDeeplink
            {
                HeaderKey = InAppEventWindow.DefaultHeader,
                DescriptionKey = InAppEventWindow.DefaultDescription,
            }
        );

    /// <summary>Waits for the state to be ready, so that a link that arrived during the switch is not missed.</summary>
    [EventHandler(GameStateEvent.READY)]
    void StageChanged(Type? prevState, Type? currState)
    {
        if (_deeplink == null || currState == typeof(InitState))
            return;
        Log.Info($"[InAppDeeplinkExecutor] StageChanged _deeplink {_deeplink.ID} {prevState} -> {currState}");
        ShowWindow(_deeplink, queue.Enqueue).Forget();
    }

    async Task ShowWindow(InAppDeeplink deeplink, Action<string, QueueAction> submit)
    {
        Log.Info($"[InAppDeeplinkExecutor] ShowWindow {deeplink.HeaderKey} {deeplink.DescriptionKey}");
        var action = new WindowDisplayAction<InAppEventWindowModel>(
            new InAppEventWindowModel(deeplink.HeaderKey, deeplink.DescriptionKey)
        );
        submit(WindowActionPriorities.WindowRuntimeDisplay, action);
        await action.Initiation;
        if (_deeplink == deeplink)
            _deeplink = null;
    }
}
