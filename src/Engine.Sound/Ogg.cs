using System.Buffers;
using NVorbis;

namespace Engine.Sound;

/// <summary>Decodes Ogg Vorbis files.</summary>
public static class Ogg
{
    const int StreamedFileBytes = 256 << 10;

    public static SoundClip Read(string path)
    {
        using var reader = new VorbisReader(path);
        var clip = ClipFor(reader);
        Decode(reader, clip.Samples);
        return clip;
    }

    /// <summary>
    /// Decodes the beginning and returns. The rest is decoded in the background, ahead of playback, and music while it
    /// plays.
    /// </summary>
    public static SoundClip Open(string path)
    {
        if (new FileInfo(path).Length > StreamedFileBytes)
            return OggStream.OpenClip(path);
        var reader = new VorbisReader(path);
        var clip = ClipFor(reader);
        var first = Math.Min(clip.Samples.Length, clip.Rate / 8 * clip.Channels);
        Decode(reader, clip.Samples.AsSpan(0, first));
        Task.Run(() => Finish(reader, clip.Samples.AsSpan(first), path));
        return clip;
    }

    static void Finish(VorbisReader reader, Span<short> rest, string path)
    {
        using (reader)
        {
            try
            {
                Decode(reader, rest);
            }
            catch (Exception ex)
            {
                Log.Error($"[Sound] Could not decode the rest of {path}: {ex.Message}", ex);
            }
        }
    }

    static SoundClip ClipFor(VorbisReader reader) =>
        new(new short[reader.TotalSamples * reader.Channels], reader.Channels, reader.SampleRate);

    /// <summary>Fills the buffer as far as the file goes on. Returns the number of samples.</summary>
    internal static int Decode(VorbisReader reader, Span<short> samples)
    {
        var buffer = ArrayPool<float>.Shared.Rent(4096 * reader.Channels);
        var total = 0;
        while (
            total < samples.Length
            && reader.ReadSamples(buffer, 0, Math.Min(buffer.Length, samples.Length - total)) is > 0 and var read
        )
        {
            for (var i = 0; i < read; i++)
                samples[total + i] = (short)(Math.Clamp(buffer[i], -1, 1) * short.MaxValue);
            total += read;
        }
        ArrayPool<float>.Shared.Return(buffer);
        return total;
    }
}
