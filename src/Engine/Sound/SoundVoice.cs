namespace Engine;

/// <summary>
/// Plays one clip at a time, plus any number of one-shot sounds. Volume and mute changes are smoothed, so a fade
/// is a tween of <see cref="Volume"/>.
/// </summary>
public sealed class SoundVoice(SoundGroup group)
{
    Playback? _current;

    public SoundGroup Group => group;
    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>The playback speed: 2 is twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>Whether the clip repeats, without a gap.</summary>
    public bool Loops { get; set; }
    public bool IsMuted { get; set; }

    /// <summary>Whether the clip is playing, even if it is muted or there is no device.</summary>
    public bool IsPlaying => _current is { IsOver: false };

    /// <summary>The playback position in seconds.</summary>
    public float Position
    {
        get => IsPlaying ? (float)(_current!.Frame / _current.Clip.Rate) : 0;
        set => _current?.MoveTo(value);
    }

    internal float Gain => IsMuted || group.IsMuted ? 0 : Volume * group.Volume * group.Fade;

    /// <summary>Plays the clip from its start, replacing the current playback.</summary>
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
