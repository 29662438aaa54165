namespace Core.ActionQueue;

/// <summary>Runs one queued action together with the actions that join it.</summary>
sealed class ActionQueueExecutor
{
    readonly CancellationTokenSource _cancellation = new();
    readonly List<IQueueAction> _actions = [];
    readonly Completion _completion = new();

    /// <summary>Whether any action failed or was cancelled.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Waits for all actions, then cancels any work left by a failed one. Never throws.</summary>
    public async Task Run(IQueueAction first)
    {
        Join(first).Forget();
        await _completion;
        if (HasFailed)
            Cancel();
    }

    public async Task Join(IQueueAction action)
    {
        _actions.Add(action);
        try
        {
            await action.Execute(_cancellation.Token);
        }
        catch (OperationCanceledException)
        {
            HasFailed = true;
            Log.Warning($"[ActionQueue] {action} is CANCELLED!");
        }
        catch (Exception ex)
        {
            HasFailed = true;
            Log.Error($"[ActionQueue] Executor exception: {action}\n{string.Join("\n - ", _actions)}", ex);
        }
        _actions.Remove(action);
        if (_actions.Count == 0)
            _completion.TrySet();
    }

    public void Cancel() => _cancellation.Cancel();
}
