using Engine.Graphics;

namespace Core.UI;

/// <summary>A question with buttons. All texts are keys.</summary>
/// <param name="Actions">The buttons, in order. The last one is the main answer.</param>
public sealed record NativeAlert(string Title, string Message, params IReadOnlyList<string> Actions)
{
    public Sprite? Picture { get; init; }
}

/// <summary>Shows alerts that need no game state and no action queue, so that they work during start-up.</summary>
public interface INativeAlerts
{
    /// <summary>Returns the chosen action, or <c>null</c> if the alert was dismissed.</summary>
    Task<string?> Show(NativeAlert alert);
}

/// <summary>Shows each alert in a window above the loading screens. Escape dismisses it.</summary>
public sealed class NativeAlerts(Canvas canvas, Loop loop) : INativeAlerts
{
    public async Task<string?> Show(NativeAlert alert)
    {
        var answer = new TaskCompletionSource<string?>();
        var frame = new WindowFrame(alert.Title) { Sorting = LoadingScreens.Sorting + 1 };
        frame.Object.SurvivesSceneChange = true;
        frame.Close.Object.IsActiveSelf = false;
        if (alert.Picture is { } picture)
            frame.Add(new Picture(picture));
        frame.Add(new Label(alert.Message));
        foreach (var action in alert.Actions)
            frame.Add(
                new Button(
                    action,
                    () => answer.TrySetResult(action),
                    action == alert.Actions[^1] ? Theme.Go : Theme.Steel
                )
            );
        canvas.Add(frame);
        try
        {
            using var back = loop.Input.OnBack(() => answer.TrySetResult(null));
            await frame.Pop();
            var chosen = await answer.Task;
            await frame.Fold();
            return chosen;
        }
        finally
        {
            frame.Object.Destroy();
        }
    }
}
