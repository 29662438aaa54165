using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>A progress bar with a dark track in both themes, for an event's deck.</summary>
public sealed class DeckBar(Tone? tone = null) : ProgressBar(tone)
{
    static readonly Sprite DarkTrack = KitArt.BarTrack(Theme.Dark);

    protected override Sprite Track => DarkTrack;
}
