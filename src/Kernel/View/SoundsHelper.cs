namespace Kernel.View;

/// <summary>Plays the cues of the puzzle. Silent until the game has sounds: then this looks them up and hands them on.</summary>
public sealed class SoundsHelper
{
    /// <summary>Once, however many objects ask for it in the same moment.</summary>
    public void Play(SoundType cue) { }

    /// <summary>Every time it is asked for.</summary>
    public void PlayOneShot(SoundType cue) { }
}
