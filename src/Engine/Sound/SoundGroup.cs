namespace Engine;

/// <summary>A group of voices with a shared volume and mute setting.</summary>
public sealed class SoundGroup
{
    internal SoundGroup(Mixer mixer) => Mixer = mixer;

    internal Mixer Mixer { get; }

    public float Volume { get; set; } = 1;

    /// <summary>A factor on the volume that fades the group for a while.</summary>
    public float Fade { get; set; } = 1;
    public bool IsMuted { get; set; }
}
