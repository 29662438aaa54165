using System.Reflection;
using Kernel.Animations;

namespace Kernel.Processes;

/// <summary>Holds the builder types of all mechanics in order and creates a processor for each level.</summary>
public sealed class ProcessorFactory
{
    readonly List<Entry> _entries = [];

    /// <summary>The builder types in execution order.</summary>
    public IEnumerable<Type> Builders => _entries.Select(entry => entry.Builder);

    /// <param name="when">Whether a level needs this builder at all.</param>
    public void Add<TBuilder>(Func<IGraphDataContext, bool>? when = null)
        where TBuilder : FeatureBuilder, new()
    {
        var settings = typeof(TBuilder).GetCustomAttribute<BaseProcessBuilderAttribute>()
            ?? throw new InvalidOperationException(
                $"[ProcessorFactory] {typeof(TBuilder).Name} has no process builder attribute"
            );
        if (!settings.RequiredInterface.IsAssignableFrom(typeof(TBuilder)))
        {
            Log.Error($"[ProcessorFactory]: type {typeof(TBuilder)} must implement {settings.RequiredInterface.Name}");
            return;
        }

        var at = _entries.FindIndex(entry => entry.Order.CompareTo((settings.Type, settings.Place)) >= 0);
        if (at < 0)
            at = _entries.Count;
        else if (_entries[at].Order == (settings.Type, settings.Place))
            throw new InvalidOperationException(
                $"[ProcessorFactory] {typeof(TBuilder).Name} and {_entries[at].Builder.Name} share a place in {settings.Type}"
            );
        _entries.Insert(at, new(typeof(TBuilder), settings, static () => new TBuilder(), when));
    }

    /// <param name="services">The container injected into builders and views, or <c>null</c>.</param>
    /// <param name="views">The view context, or <c>null</c> to run without animations.</param>
    public FeatureProcessor Create(
        IGraphDataContext data,
        Container? services = null,
        IGraphViewContext? views = null,
        Mode mode = Mode.Gameplay
    )
    {
        var processor = new FeatureProcessor(mode, views?.Animations);
        foreach (var entry in _entries)
        {
            if (!IsNeeded(entry, data) || TryMake(entry) is not { } builder)
                continue;
            builder.Settings = entry.Settings;
            builder.Initialize(mode, services, data, views);
            processor.Install(builder);
        }
        return processor;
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

    static FeatureBuilder? TryMake(Entry entry)
    {
        try
        {
            return entry.Make();
        }
        catch (Exception ex)
        {
            Log.Error($"[ProcessorFactory]: can't create instance of type {entry.Builder}!", ex);
            return null;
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
