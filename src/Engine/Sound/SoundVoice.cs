namespace Engine;

/// <summary>
/// Plays one clip at a time, and any number of single shots beside it. Changes of volume and mute are heard without a click, so a
/// fade is a tween of <see cref="Volume"/>.
/// </summary>
public sealed class SoundVoice(SoundGroup group)
{
    Playback? _current;

    public SoundGroup Group => group;
    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>2 plays twice as fast, an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>Without a gap between end and start.</summary>
    public bool Loops { get; set; }
    public bool IsMuted { get; set; }

    /// <summary>A sound that nobody hears, muted or without a device, plays on all the same.</summary>
    public bool IsPlaying => _current is { IsOver: false };

    /// <summary>Seconds from the clip's start.</summary>
    public float Position
    {
        get => IsPlaying ? (float)(_current!.Frame / _current.Clip.Rate) : 0;
        set => _current?.MoveTo(value);
    }

    internal float Gain => IsMuted || group.IsMuted ? 0 : Volume * group.Volume;

    /// <summary>From the start, whatever it played before.</summary>
    public void Play()
    {
        Stop();
        if (Clip != null)
            _current = group.Mixer.Start(new(this, Clip, 1, canLoop: true));
    }

    public void PlayOnce(SoundClip clip, float volume = 1) =>
        group.Mixer.Start(new(this, clip, volume, canLoop: false));

    public void Stop()
    {
        _current?.Stop();
        _current = null;
    }
}
