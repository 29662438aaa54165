using NVorbis;

namespace Engine.Sound;

/// <summary>Reads sounds in OGG Vorbis form.</summary>
public static class Ogg
{
    public static SoundClip Read(string path)
    {
        using var file = File.OpenRead(path);
        return Read(file);
    }

    public static SoundClip Read(Stream stream)
    {
        using var reader = new VorbisReader(stream, closeOnDispose: false);
        var samples = new short[reader.TotalSamples * reader.Channels];
        var buffer = new float[4096 * reader.Channels];
        var count = 0;
        while (reader.ReadSamples(buffer, 0, Math.Min(buffer.Length, samples.Length - count)) is > 0 and var read)
            for (var i = 0; i < read; i++) samples[count++] = (short)(Math.Clamp(buffer[i], -1, 1) * short.MaxValue);
        return new(samples, reader.Channels, reader.SampleRate);
    }
}
