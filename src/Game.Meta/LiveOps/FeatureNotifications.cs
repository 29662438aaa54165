namespace Game.Meta.LiveOps;

/// <summary>Plans the notifications of a feature. None is delivered after its end. Subclasses are bound automatically.</summary>
public abstract class FeatureNotifications<TModel> : INotificationProducer
    where TModel : CampaignFeatureModel
{
    const long TestDelay = 10,
        TestRange = 2 * TimeMachine.DAY_IN_S;

    [Inject]
    readonly List<FeatureManager> _managers = null!;

    public abstract IReadOnlyList<string> NotificationKeys { get; }

    protected static long Now => TimeMachine.NowUnixSeconds();

    /// <summary>The first model whose campaign has not expired.</summary>
    protected TModel? Model =>
        _managers
            .SelectMany(manager => manager.Features)
            .OfType<TModel>()
            .FirstOrDefault(model => !model.IsCampaignExpired);

    public IReadOnlyList<Notification> ProduceNotification()
    {
        if (Model is not { } model)
            return [];
        var end = EndOf(model);
        return
        [
            .. from key in NotificationKeys
            let data = DataOf(model, key)
            let schedule = data == null ? null : Plan(model, key, data)
            where schedule is { } planned && planned.From < end
            select Create(data, schedule.Value.From, Math.Min(schedule.Value.Till, end)),
        ];
    }

    public virtual IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
        NotificationKeys.Contains(debugKey) && DataOf(Model, debugKey) is { } data
            ? [Create(data, Now + TestDelay, Now + TestDelay + TestRange)]
            : [];

    /// <summary>Returns a key's notification as it would be planned now, if there is one.</summary>
    protected IReadOnlyList<Notification> Planned(string key) =>
        [.. ProduceNotification().Where(notification => notification.ID == key)];

    /// <summary>Returns the earliest and latest delivery of a notification in Unix seconds, or <c>null</c> for none.</summary>
    protected abstract (long From, long Till)? Plan(TModel model, string key, NotificationData data);

    /// <summary>Returns a key's texts and priority; by default the configuration's entry with that ID.</summary>
    protected virtual NotificationData? DataOf(TModel? model, string key) => model?.Config.GetNotification(key);

    /// <summary>Returns the Unix time after which nothing is delivered.</summary>
    protected virtual long EndOf(TModel model) =>
        model is LiveEventModel { IsStarted: true, Config.Timing: DurationTiming { Duration: > 0 } } run
            ? Math.Min(Now + run.Countdown, run.Guaranteed ? long.MaxValue : model.Campaign.Distribution.MainTill)
            : model.Campaign.Distribution.MainTill;

    /// <summary>Plans for some seconds after the start of the main phase, if that is still ahead.</summary>
    protected static (long From, long Till)? AfterStart(TModel model, long delay, long range = int.MaxValue) =>
        At(model.Campaign.Distribution.MainFrom + delay, range);

    /// <summary>
    /// Plans a reminder for the entry's delay from now, while that lies within the entry's range from the start of the
    /// main phase. The caller saves the planned time; once it has passed, nothing is planned again.
    /// </summary>
    /// <param name="planned">The time that was last planned, or 0.</param>
    protected static (long From, long Till)? OnceAfterStart(TModel model, NotificationData data, long planned)
    {
        var latest = model.Campaign.Distribution.MainFrom + data.Range;
        var wasDelivered = planned != 0 && planned <= Now;
        return wasDelivered || Now + data.Delay >= latest ? null : (Now + data.Delay, latest + data.Delay);
    }

    /// <summary>Plans for the middle of the main phase, if that is still ahead.</summary>
    protected static (long From, long Till)? AtMiddle(TModel model, long range = int.MaxValue) =>
        AfterStart(model, (model.Campaign.Distribution.MainTill - model.Campaign.Distribution.MainFrom) / 2, range);

    /// <summary>Plans for some seconds before the end, if that is still ahead.</summary>
    protected (long From, long Till)? BeforeEnd(TModel model, long delay, long range = int.MaxValue) =>
        At(EndOf(model) - delay, range);

    /// <summary>Plans for a Unix time, if that is still ahead.</summary>
    protected static (long From, long Till)? At(long time, long range = int.MaxValue) =>
        time > Now ? (time, time + range) : null;

    static Notification Create(NotificationData data, long from, long till) =>
        data.At(from) with
        {
            Schedule = new(from, till),
        };
}
