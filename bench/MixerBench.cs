using BenchmarkDotNet.Attributes;

/// <summary>Measures mixing one 12 ms buffer of 32 voices. Must not allocate.</summary>
[MemoryDiagnoser]
public class MixerBench
{
    const int Voices = 32,
        Frames = 512;

    readonly Mixer _mixer = new();
    readonly float[] _buffer = new float[Frames * 2];

    [GlobalSetup]
    public void Setup()
    {
        var clip = new SoundClip(new short[Mixer.Rate * 2], 2, Mixer.Rate);
        for (var i = 0; i < Voices; i++)
            new SoundVoice(_mixer.Effects)
            {
                Clip = clip,
                Loops = true,
                Pitch = 0.9f + i * 0.01f,
            }.Play();
    }

    [Benchmark]
    public void Render() => _mixer.Render(_buffer);
}
