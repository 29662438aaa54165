namespace Engine;

/// <summary>
/// Mixes all playing voices. A sound device pulls samples on its own thread; without a device, playback advances
/// silently.
/// </summary>
public sealed class Mixer : ITick
{
    /// <summary>The sample rate, in stereo frames per second.</summary>
    public const int Rate = 44100;

    const float LimiterThreshold = 0.8f;

    readonly Lock _gate = new();
    readonly List<Playback> _playing = [];

    [Inject]
    readonly Loop _loop = null!;

    public Mixer()
    {
        Music = new(this);
        Effects = new(this);
    }

    public SoundGroup Music { get; }
    public SoundGroup Effects { get; }

    /// <summary>Whether a sound device calls <see cref="Render"/>.</summary>
    public bool HasDevice { get; set; }

    public int PlayingCount
    {
        get
        {
            lock (_gate)
                return _playing.Count;
        }
    }

    /// <summary>Fills the buffer with the next interleaved stereo samples.</summary>
    public void Render(Span<float> buffer)
    {
        buffer.Clear();
        lock (_gate)
        {
            foreach (var playback in _playing)
                playback.Mix(buffer);
            _playing.RemoveAll(static p => p.IsOver);
        }
        foreach (ref var sample in buffer)
            if (Math.Abs(sample) > LimiterThreshold)
                sample = Soften(sample);
    }

    /// <summary>Advances playback without producing samples.</summary>
    public void Skip(float seconds)
    {
        lock (_gate)
        {
            foreach (var playback in _playing)
                playback.Skip((int)(seconds * Rate));
            _playing.RemoveAll(static p => p.IsOver);
        }
    }

    void ITick.Tick(float dt)
    {
        if (!HasDevice)
            Skip(_loop.Frame.UnscaledDelta);
    }

    internal Playback Start(Playback playback)
    {
        lock (_gate)
            _playing.Add(playback);
        return playback;
    }

    /// <summary>Compresses loud samples instead of clipping them.</summary>
    static float Soften(float sample) =>
        MathF.CopySign(
            LimiterThreshold
                + (1 - LimiterThreshold) * MathF.Tanh((Math.Abs(sample) - LimiterThreshold) / (1 - LimiterThreshold)),
            sample
        );
}
