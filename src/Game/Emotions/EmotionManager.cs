using System.Diagnostics.CodeAnalysis;
using Kernel.View;

namespace Game.Emotions;

public sealed class EmotionConfig
{
    /// <summary>How many of the last emotions stay out of the next pick.</summary>
    public int RepeatDelayShows { get; init; } = 2;
    public IReadOnlyList<EmotionTriggerSettings?> Triggers { get; init; } = [];

    public bool TryGet(InGameEmotionTriggerType trigger, [NotNullWhen(true)] out EmotionTriggerSettings? settings)
    {
        settings = Triggers.FirstOrDefault(entry => entry?.Trigger == trigger);
        return settings != null;
    }
}

public sealed class EmotionTriggerSettings
{
    public InGameEmotionTriggerType Trigger { get; init; }

    /// <summary>The probability that the trigger shows anything.</summary>
    public float Chance { get; init; } = 0.5f;
    public IReadOnlyList<EmotionItem> Emotions { get; init; } = [];
}

public sealed class EmotionItem
{
    /// <summary>The class name of an <see cref="EmotionView"/>.</summary>
    [Names(typeof(Component))]
    public string? Template { get; init; }
    public float Weight { get; init; } = 1;
}

public sealed class EmotionController : UIController<EmotionModel>;

/// <summary>Picks emotions by weight and avoids repeating the recent ones.</summary>
public sealed class EmotionManager(EmotionConfig config, EmotionController controller) : IInGameEmotionManager
{
    readonly Queue<EmotionItem> _recentlyShown = [];

    public void TryShow(InGameEmotionRequest request)
    {
        if (request.Target == null || !config.TryGet(request.TriggerType, out var settings))
            return;
        if (SharedRandom.Range(0f, 1f) > settings.Chance)
            return;

        var limit = Math.Max(0, Math.Min(config.RepeatDelayShows, settings.Emotions.Count - 1));
        while (_recentlyShown.Count > limit)
            _recentlyShown.Dequeue();
        var emotion = settings.Emotions.Random(item => _recentlyShown.Contains(item) ? 0 : item.Weight);
        if (string.IsNullOrEmpty(emotion?.Template))
            return;
        controller.Show(new EmotionModel(emotion.Template, request.Target));
        _recentlyShown.Enqueue(emotion);
    }
}

public static class EmotionInstaller
{
    public static void Install(DependencyContainer state)
    {
        state.Bind(state.Get<Content>().LoadConfig<EmotionConfig>());
        state.Bind<EmotionController>();
        state.Bind<EmotionManager>();
    }
}
