namespace Engine;

/// <summary>A group of voices with a shared volume and mute setting.</summary>
public sealed class SoundGroup
{
    internal SoundGroup(Mixer mixer) => Mixer = mixer;

    internal Mixer Mixer { get; }

    public float Volume { get; set; } = 1;
    public bool IsMuted { get; set; }
}
