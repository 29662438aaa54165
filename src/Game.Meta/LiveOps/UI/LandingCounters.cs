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
    void OnWindowOpened() => SetCovered(true);

    [EventHandler(WindowEvent.HIDE_INITIATION)]
    void OnWindowClosed() => SetCovered(false);

    void SetCovered(bool isCovered)
    {
        foreach (var counter in _counters)
            counter.IsCovered = isCovered;
    }

    sealed class Fading : Column
    {
        const float FadeSeconds = 0.2f;

        readonly ItemWidget _counter;

        public Fading(ItemWidget counter)
        {
            Alpha = 0;
            Add(_counter = counter);
        }

        public bool IsInFront => _counter.IsInFront;
        public bool IsCovered { get; set; }

        protected override void Update(float dt) =>
            Alpha = Math.Clamp(Alpha + (IsInFront && !IsCovered ? dt : -dt) / FadeSeconds, 0, 1);
    }
}
