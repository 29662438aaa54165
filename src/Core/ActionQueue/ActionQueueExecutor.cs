namespace Core.ActionQueue;

/// <summary>One action that runs, and those that joined it.</summary>
sealed class ActionQueueExecutor
{
    readonly CancellationTokenSource _cancellation = new();
    readonly List<IQueueAction> _actions = [];
    readonly Completion _completion = new();

    /// <summary>An action failed or was cancelled.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Ends when all are over, and with them what a failed one has left running. Never fails.</summary>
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
        catch (Exception why)
        {
            HasFailed = true;
            Log.Error($"[ActionQueue] Executor exception: {action}\n{string.Join("\n - ", _actions)}", why);
        }
        _actions.Remove(action);
        if (_actions.Count == 0)
            _completion.TrySet();
    }

    public void Cancel() => _cancellation.Cancel();
}
