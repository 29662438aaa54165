namespace Game.Meta.LiveOps;

/// <summary>
/// Counters on which items land while an event's screen covers those of the home screen. Each shows itself only for that.
/// </summary>
sealed class LandingCounters : Row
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

    public bool IsAnyInFront => Array.Exists(_counters, counter => counter.IsInFront);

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

        protected override void Update(float dt) =>
            Alpha = Math.Clamp(Alpha + (IsInFront ? dt : -dt) / FadeSeconds, 0, 1);
    }
}
