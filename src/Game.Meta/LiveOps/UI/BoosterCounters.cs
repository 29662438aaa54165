using Engine.Graphics;
using Game.Items;

namespace Game.Meta.LiveOps;

/// <summary>
/// Counters on which boosters land while an event's screen covers the play button. Each shows itself only for that.
/// </summary>
sealed class BoosterCounters : Row
{
    public BoosterCounters()
    {
        Gap = 20;
        Pack = Align.Center;
        IgnoresPointer = true;
        Add([new Fading(GameItems.Wand), new Fading(GameItems.MoreBelt), new Fading(GameItems.Storage)]);
    }

    sealed class Fading : Column
    {
        const float FadeSeconds = 0.2f;

        readonly ItemWidget _counter;

        public Fading(ItemReference booster)
        {
            Alpha = 0;
            Add(_counter = new(booster));
        }

        protected override void Update(float dt) =>
            Alpha = Math.Clamp(Alpha + (_counter.IsInFront ? dt : -dt) / FadeSeconds, 0, 1);
    }
}
