namespace Game.Meta.LiveOps;

/// <summary>
/// Counters on which items land while an event's screen covers those of the home screen. Each shows itself only for that,
/// and leaves early if another window opens.
/// </summary>
sealed class LandingCounters : Row, IEventListener
{
    readonly Fading[] _counters;

    public LandingCounters(params ItemWidget[] counters)
    {
        Gap = 20;
        Pack = Align.Center;
        IgnoresPointer = true;
        _counters = [.. counters.Select(counter => new Fading(counter))];
        Add(_counters);
    }

    public bool IsListenerActive => IsActive;
    public bool IsListenerKilled => IsDestroyed;
    public bool IsAnyInFront => Array.Exists(_counters, counter => counter.IsInFront);

    [EventHandler(WindowEvent.SHOW_INITIATION)]
    void OnWindowOpened()
    {
        foreach (var counter in _counters)
            counter.IsCovered = counter.IsInFront;
    }

    sealed class Fading : Column
    {
        const float FadeSeconds = 0.2f;

        [Inject]
        readonly WidgetManager _widgets = null!;
        readonly ItemWidget _counter;

        public Fading(ItemWidget counter)
        {
            Alpha = 0;
            Add(_counter = counter);
        }

        public bool IsInFront => _counter.IsInFront;

        /// <summary>Whether another window has opened over it. This ends with the flight.</summary>
        public bool IsCovered { get; set; }

        protected override void Update(float dt)
        {
            IsCovered &= IsInFront;
            // Items that took off before this screen opened land on the home screen's counter.
            var isShown = IsInFront && !IsCovered && !_widgets.HasTwinInFront(_counter);
            Alpha = Math.Clamp(Alpha + (isShown ? dt : -dt) / FadeSeconds, 0, 1);
        }
    }
}
