namespace Core.UI;

/// <summary>A component without a model. Hiding cancels a running show, and vice versa.</summary>
public abstract class UIComponent : UITransient, IUIComponent
{
    CancellationTokenSource? _wish;

    public Task Show() => Follow(ShowSteps);

    public Task Hide()
    {
        Log.Info($"Hide->{Object.Name}");
        return Follow(HideSteps);
    }

    async Task Follow(Func<CancellationToken, Task> steps)
    {
        _wish?.Cancel();
        using var wish = _wish = CancellationTokenSource.CreateLinkedTokenSource(Object.Gone);
        try
        {
            await steps(wish.Token);
        }
        catch (OperationCanceledException) { }
        catch (Exception why)
        {
            Log.Error($"[UI] {GetType().Name}: {why.Message}", why);
        }
        finally
        {
            if (_wish == wish)
                _wish = null;
        }
    }
}
