namespace Engine;

/// <summary>A decoded sound: 16-bit samples, the channels side by side.</summary>
public sealed class SoundClip(short[] samples, int channels, int rate)
{
    public short[] Samples => samples;
    public int Channels => channels;
    public int Rate => rate;
    public int Frames { get; } = samples.Length / channels;
    public float Seconds => (float)Frames / rate;
}
