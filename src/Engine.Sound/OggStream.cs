using System.Buffers.Binary;
using NVorbis;

namespace Engine.Sound;

/// <summary>Decodes an Ogg Vorbis file from front to back. Only the compressed file stays in memory.</summary>
sealed class OggStream(string path, byte[] file) : ISoundStream
{
    readonly short[] _skipped = new short[4096];
    VorbisReader _reader = Open(file);
    int _position;
    bool _isDamaged;

    public static SoundClip OpenClip(string path)
    {
        var file = File.ReadAllBytes(path);
        var stream = new OggStream(path, file);
        var reader = stream._reader;
        return new(stream, CountFrames(file), reader.Channels, reader.SampleRate);
    }

    public void Read(int frame, Span<short> samples)
    {
        var read = 0;
        try
        {
            if (!_isDamaged)
                read = TryRead(frame, samples);
        }
        catch (Exception ex)
        {
            // This runs on the sound device's thread, where an exception would end the game.
            _isDamaged = true;
            Log.Error($"[Sound] Could not decode the rest of {path}: {ex.Message}", ex);
        }
        samples[read..].Clear();
    }

    int TryRead(int frame, Span<short> samples)
    {
        // The library's own seeking can hang.
        if (frame < _position)
        {
            _reader.Dispose();
            _reader = Open(file);
            _position = 0;
        }
        while (_position < frame)
        {
            var skipped = Math.Min(_skipped.Length, (frame - _position) * _reader.Channels);
            if (Decode(_skipped.AsSpan(0, skipped)) < skipped)
                return 0;
        }
        return Decode(samples);
    }

    int Decode(Span<short> samples)
    {
        var read = Ogg.Decode(_reader, samples);
        _position += read / _reader.Channels;
        return read;
    }

    /// <summary>Reads the position at which the last page ends. The library would read every page for it.</summary>
    static int CountFrames(ReadOnlySpan<byte> file)
    {
        var lastPage = file[file.LastIndexOf("OggS"u8)..];
        return (int)BinaryPrimitives.ReadInt64LittleEndian(lastPage[6..]);
    }

    static VorbisReader Open(byte[] file) => new(new MemoryStream(file));
}
