namespace Game.Meta.Home;

public sealed class EventsTabConfig : RemoteConfig<EventsTabConfig>
{
    public bool Visible { get; init; } = true;
}

public sealed class EventsTabExperienceKey : IExperienceKey<EventsTabConfig>
{
    public const string KEY = "events_tab";

    public static readonly EventsTabExperienceKey Instance = new();

    public string ID => KEY;
    public EventsTabConfig DefaultValue { get; } = new();
}

[JsonPolymorph]
public sealed class EventsTabExperienceConfig(EventsTabConfig config) : ExperienceOverride<EventsTabConfig>(config)
{
    public override string ID => EventsTabExperienceKey.KEY;

    public override bool TryGet<T>(IExperienceKey<T> key, out T? value)
        where T : default => TryResolve(EventsTabExperienceKey.Instance, Config, key, out value);
}

public sealed class EventsTabExperienceSettings(IExperienceResolver resolver)
    : ExperienceSettings<EventsTabConfig>(resolver, EventsTabExperienceKey.Instance)
{
    public EventsTabConfig Config => Value!;
}
