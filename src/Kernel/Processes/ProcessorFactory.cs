using System.Reflection;
using Kernel.Animations;

namespace Kernel.Processes;

/// <summary>Returns the name of a model's animation, or <c>null</c> for the default one.</summary>
public delegate string? AnimationNameMethod(ILevelObject model, bool reverse);

/// <summary>Holds the builder types of all mechanics in order and creates a processor for each level.</summary>
public sealed class ProcessorFactory
{
    readonly List<Entry> _entries = [];
    readonly Dictionary<FeatureProcessType, AnimationNameMethod> _animationNames = [];

    /// <summary>The builder types in execution order.</summary>
    public IEnumerable<Type> Builders => _entries.Select(entry => entry.Builder);

    /// <summary>Registers a builder. A faulty one is logged and left out.</summary>
    /// <param name="when">Whether a level needs this builder at all.</param>
    /// <param name="animationName">Names the animations of the builder's process type.</param>
    public void Add<TBuilder>(Func<IGraphDataContext, bool>? when = null, AnimationNameMethod? animationName = null)
        where TBuilder : FeatureBuilder, new()
    {
        var settings = typeof(TBuilder).GetCustomAttribute<BaseProcessBuilderAttribute>();
        if (FindFault(typeof(TBuilder), settings) is { } fault)
        {
            Log.Error($"[ProcessorFactory]: type {typeof(TBuilder)} {fault}");
            return;
        }

        var entry = new Entry(typeof(TBuilder), settings!, static () => new TBuilder(), when);
        _entries.Insert(_entries.FindLastIndex(other => other.Order.CompareTo(entry.Order) < 0) + 1, entry);
        if (animationName != null && !_animationNames.TryAdd(entry.Settings.Type, animationName))
            Log.Error($"[ProcessorFactory]: multiple animation-name methods found for {entry.Settings.Type}!");
    }

    /// <summary>Returns the name that a process type gives to a model's animation, or else the default.</summary>
    public string GetAnimationName(
        FeatureProcessType processType,
        ILevelObject model,
        bool reverse,
        string defaultValue
    )
    {
        string? name = null;
        if (_animationNames.TryGetValue(processType, out var method))
            Log.Guard(() => name = method(model, reverse));
        return string.IsNullOrEmpty(name) ? defaultValue : name;
    }

    /// <param name="services">The container injected into builders and views, or <c>null</c>.</param>
    /// <param name="views">The view context, or <c>null</c> to run without animations.</param>
    public FeatureProcessor Create(
        IGraphDataContext data,
        DependencyContainer? services = null,
        IGraphViewContext? views = null,
        Mode mode = Mode.Gameplay
    )
    {
        var processor = new FeatureProcessor(mode, views?.Animations);
        foreach (var entry in _entries)
        {
            if (!entry.Settings.SupportedMode.HasFlag(mode) || !IsNeeded(entry, data))
                continue;

            try
            {
                var builder = entry.Make();
                builder.Settings = entry.Settings;
                builder.Factory = this;
                builder.Initialize(mode, services, data, views);
                processor.Install(builder);
            }
            catch (Exception ex)
            {
                Log.Error($"[ProcessorFactory]: can't create instance of type {entry.Builder}!", ex);
            }
        }

        return processor;
    }

    string? FindFault(Type builder, BaseProcessBuilderAttribute? settings)
    {
        if (settings == null)
            return $"has no {nameof(BaseProcessBuilderAttribute)}!";
        if ((settings.SupportedMode & (Mode.Gameplay | Mode.Simulate)) == 0)
            return $"has attribute {nameof(BaseProcessBuilderAttribute)} with invalid {nameof(settings.SupportedMode)}!";
        if (!settings.RequiredInterface.IsAssignableFrom(builder))
            return $"must implement {settings.RequiredInterface.Name}";
        return _entries.Find(entry => entry.Order == (settings.Type, settings.Place)) is { } other
            ? $"shares its place in {settings.Type} with {other.Builder.Name}!"
            : null;
    }

    static bool IsNeeded(Entry entry, IGraphDataContext data)
    {
        try
        {
            return entry.When == null || entry.When(data);
        }
        catch (Exception ex)
        {
            Log.Error($"[ProcessorFactory] {entry.Builder.Name} left out: {ex.Message}", ex);
            return false;
        }
    }

    sealed record Entry(
        Type Builder,
        BaseProcessBuilderAttribute Settings,
        Func<FeatureBuilder> Make,
        Func<IGraphDataContext, bool>? When
    )
    {
        public (FeatureProcessType, int) Order => (Settings.Type, Settings.Place);
    }
}
