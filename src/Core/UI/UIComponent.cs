namespace Core.UI;

/// <summary>A component without a model. Hiding cancels a running show, and vice versa.</summary>
public abstract class UIComponent : UITransient, IUIComponent
{
    CancellationTokenSource? _running;

    public Task Show() => RunSteps(ShowSteps);

    public Task Hide()
    {
        Log.Info($"Hide->{Object.Name}");
        return RunSteps(HideSteps);
    }

    async Task RunSteps(Func<CancellationToken, Task> steps)
    {
        _running?.Cancel();
        using var running = _running = CancellationTokenSource.CreateLinkedTokenSource(Object.DestroyToken);
        try
        {
            await steps(running.Token);
        }
        catch (OperationCanceledException) { }
        catch (Exception ex)
        {
            LogFailure(ex);
        }
        finally
        {
            if (_running == running)
                _running = null;
        }
    }
}
