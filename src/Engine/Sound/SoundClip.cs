namespace Engine;

/// <summary>A sound with interleaved 16-bit samples.</summary>
public sealed class SoundClip
{
    const int StreamedFrames = 16384;

    readonly ISoundStream? _stream;
    int _firstFrame;

    public SoundClip(short[] samples, int channels, int rate)
    {
        (Samples, Channels, Rate) = (samples, channels, rate);
        Frames = samples.Length / channels;
    }

    /// <summary>Creates a clip that holds only what is played next. It should be played once at a time.</summary>
    public SoundClip(ISoundStream stream, int frames, int channels, int rate)
    {
        (_stream, Frames, Channels, Rate) = (stream, frames, channels, rate);
        _firstFrame = -StreamedFrames;
        Samples = new short[StreamedFrames * channels];
    }

    /// <summary>All samples, or those around the current position of a streamed clip.</summary>
    public short[] Samples { get; }
    public int Channels { get; }
    public int Rate { get; }
    public int Frames { get; }
    public float Seconds => (float)Frames / Rate;

    /// <summary>Decodes a frame and the next if they are missing. Returns the first frame in the samples.</summary>
    internal int Load(int frame)
    {
        if (_stream == null || frame >= _firstFrame && frame + 1 < _firstFrame + StreamedFrames)
            return _firstFrame;
        var kept = frame + 1 == _firstFrame + StreamedFrames ? 1 : 0;
        Samples.AsSpan(Samples.Length - kept * Channels).CopyTo(Samples);
        _stream.Read(frame + kept, Samples.AsSpan(kept * Channels));
        return _firstFrame = frame;
    }
}
