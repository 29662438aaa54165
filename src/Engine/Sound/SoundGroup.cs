namespace Engine;

/// <summary>Voices that the player turns up, down or off together.</summary>
public sealed class SoundGroup
{
    internal SoundGroup(Mixer mixer) => Mixer = mixer;

    internal Mixer Mixer { get; }

    public float Volume { get; set; } = 1;
    public bool IsMuted { get; set; }
}
