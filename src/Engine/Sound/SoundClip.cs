namespace Engine;

/// <summary>A decoded sound with interleaved 16-bit samples.</summary>
public sealed class SoundClip(short[] samples, int channels, int rate)
{
    public short[] Samples => samples;
    public int Channels => channels;
    public int Rate => rate;
    public int Frames { get; } = samples.Length / channels;
    public float Seconds => (float)Frames / rate;
}
